// Shared by all shaders: the camera, the light and the fog.

// Sets the precision for all shaders. With mediump, drawing without a graphics card is several times slower.
precision highp float;
precision highp int;

// Has the same members as `Block` in DrawList.cpp.
layout(std140) uniform Frame {
    mat4 toPicture;
    vec3 eye;
    float time;
    vec3 fogColour;
    float fogNear;
    vec3 lightColour;
    float fogFar;
    vec3 groundColour;
    float mist;
    vec3 skyBottom;
    float mistHeight;
    vec3 skyTop;
    float direct;
    vec3 toLight;
    float unused;
    vec3 ownLight;  // for pieces that look the same in every world
    float unused0;
    vec3 ownBelow;
    float unused1;
    vec3 ownAbove;
    float unused2;
    vec3 ownRim;
    float unused3;
};

// Returns the colour of the sky at a height above the horizon, measured as rise per distance.
vec3 Sky(float height) {
    return mix(mix(fogColour, skyBottom, smoothstep(0.0, 0.085, height)), skyTop, smoothstep(0.05, 0.30, height));
}

// Returns how much the fog hides a place, 0 to 1.
float Fog(vec3 place) {
    float distance = length(place.xz - eye.xz);
    float clear = 1.0 - clamp((distance - fogNear) / (fogFar - fogNear), 0.0, 1.0);
    float lost = mist * smoothstep(fogNear * 0.6, fogNear * 2.5, distance) *
                 exp(-max(place.y + 3.0, 0.0) / mistHeight);
    return 1.0 - clear * clear * (1.0 - lost);
}

#ifdef VERTEX
layout(location = 0) in vec3 corner;
layout(location = 1) in vec3 cornerNormal;
layout(location = 2) in vec4 cornerColour;
layout(location = 3) in vec4 cornerUv;
layout(location = 4) in vec4 pieceX; // where the piece is, one row for each axis
layout(location = 5) in vec4 pieceY;
layout(location = 6) in vec4 pieceZ;
layout(location = 7) in vec4 pieceColour;
// Heights where pieces are hidden and where they are fully visible, at the lower edge and then at the upper one.
layout(location = 8) in vec4 softEdges;

vec3 ToWorld(vec3 point) {
    vec4 p = vec4(point, 1.0);
    return vec3(dot(pieceX, p), dot(pieceY, p), dot(pieceZ, p));
}

// Returns how far a height is inside the soft edges, from below and from above. Things are fully visible from 1 on.
vec2 WithinEdges(float height) { return (height - softEdges.xz) / (softEdges.yw - softEdges.xz); }

// Returns the direction of a surface in the world, even if the piece is stretched along one axis.
vec3 NormalToWorld(vec3 normal) {
    vec3 n = normal / (pieceX * pieceX + pieceY * pieceY + pieceZ * pieceZ).xyz;
    return normalize(vec3(dot(pieceX.xyz, n), dot(pieceY.xyz, n), dot(pieceZ.xyz, n)));
}
#else
// Returns how visible a pixel is at the soft edges, 0 to 1.
float Seen(vec2 within) { return clamp(within.x, 0.0, 1.0) * clamp(within.y, 0.0, 1.0); }
#endif
