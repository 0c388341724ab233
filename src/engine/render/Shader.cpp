/*
 * Turns shader text into OpenGL programs in two stages. Creating a Shader only handles text:
 * included files are pasted in and the `uniform` lines are parsed, which needs no graphics card.
 * The first Use compiles the text, drops it and looks up the locations in the order of `values`.
 * Text that is empty or doesn't build is replaced by a plain white program.
 */
#include "engine/render/Shader.h"

#include "engine/base/Log.h"
#include "engine/render/Named.h"
#include "engine/store/Files.h"

#include <GLES3/gl3.h>

#include <sstream>

static std::string ReadShader(std::string_view name) {
    return Files::Read(Files::Assets(fmt::format("shaders/{}.glsl", name))).value_or("");
}

/// Returns the text with all `#include` lines replaced by the files they name.
static std::string Include(std::string_view text, int depth = 0) {
    // Stops files that include each other. At this depth the include line is logged and left out,
    // and the rest of the text still goes in.
    constexpr int maxDepth = 8;
    std::string all;
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        // The prefix has 10 characters, so `#include "frame.glsl"` has its dot at 15 and gives the
        // 5 letters "frame".
        if (!line.starts_with("#include \""))
            all += line + '\n';
        else if (const std::string name = line.substr(10, line.find('.') - 10); depth < maxDepth)
            all += Include(ReadShader(name), depth + 1);
        else
            Log::Error("{}: the shader includes itself", name);
    }
    return all;
}

static std::vector<Shader::Value> ReadValues(const std::string& text) {
    std::vector<Shader::Value> values;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word, type, name, slashes;
        // For `uniform float rim; // 0.25`, the name is read as "rim;" and cut at the semicolon,
        // `slashes` takes the "//", and 0.25 becomes the first component.
        if (!(words >> word >> type >> name) || word != "uniform") continue;
        name = name.substr(0, name.find(';'));
        if (name.ends_with('_')) name.pop_back(); // the underscore avoids reserved words
        vec4 initial(0);
        words >> slashes;
        // Stops at the first word that isn't a number, so components without a default are 0.
        for (int i = 0; i < 4 && words >> initial[i]; ++i) {
        }
        auto kind = type == "float"  ? Shader::Value::Float
                    : type == "vec3" ? Shader::Value::Vector
                    : type == "vec4" ? Shader::Value::Colour
                                     : Shader::Value::Texture;
        values.push_back({name, kind, initial});
    }
    return values;
}

static uint16_t lastNumber = 0;

Shader::Shader(std::string named, std::string_view text)
    : name(std::move(named)), number(++lastNumber), source(Include(text)) {
    // Parses the expanded text, so uniforms declared in included files are listed too.
    values = ReadValues(source);
}

Shader::~Shader() { glDeleteProgram(program); }

std::shared_ptr<const Shader> Shader::Named(std::string_view name) {
    // The leading `::` is needed because Shader::Named hides the template inside this class.
    static ::Named<const Shader> loaded;
    return loaded.Get(name, [](const std::string& wanted) {
        auto text = ReadShader(wanted);
        if (text.empty()) Log::Error("{}: the shader is missing", wanted);
        return std::make_shared<const Shader>(wanted, text);
    });
}

// Uses `toPicture`, `ToWorld` and `corner` without declaring them, so Compile puts frame.glsl in
// front of it.
static const char* plainWhite = R"(
#ifdef VERTEX
void main() { gl_Position = toPicture * vec4(ToWorld(corner), 1.0); }
#else
out vec4 pixel;
void main() { pixel = vec4(1.0); }
#endif
)";

// Compiles the same source twice, with VERTEX defined only the first time. Returns 0 if the
// program doesn't link, which is also what happens after a part failed to compile.
static uint32_t Build(const std::string& name, const std::string& source) {
    uint32_t program = glCreateProgram();
    for (auto [kind, header] : {std::pair(GL_VERTEX_SHADER, "#version 300 es\n#define VERTEX\n"),
                                std::pair(GL_FRAGMENT_SHADER, "#version 300 es\n")}) {
        uint32_t part = glCreateShader(kind);
        const char* texts[] = {header, source.c_str()};
        glShaderSource(part, 2, texts, nullptr);
        glCompileShader(part);
        int done = 0;
        glGetShaderiv(part, GL_COMPILE_STATUS, &done);
        if (!done) {
            char reason[1000] = "";
            glGetShaderInfoLog(part, sizeof reason, nullptr, reason);
            Log::Error("{}: the shader doesn't compile: {}", name, reason);
        }
        glAttachShader(program, part);
        // The part is still attached, so OpenGL only frees it together with the program.
        glDeleteShader(part);
    }
    glLinkProgram(program);
    int done = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &done);
    if (done) return program;
    glDeleteProgram(program);
    return 0;
}

void Shader::Compile() const {
    program = source.empty() ? 0 : Build(name, source);
    if (!program) program = Build(name, Include("#include \"frame.glsl\"\n") + plainWhite);
    source.clear();
    glUseProgram(program);
    glUniformBlockBinding(program, glGetUniformBlockIndex(program, "Frame"), 0);
    for (auto& value : values) {
        int place = glGetUniformLocation(program, value.name.c_str());
        // ReadValues removed a final underscore, so a name that isn't found is tried again with
        // it. A place is added even if it is -1, because `locations` must have the same indices as
        // `values`.
        locations.push_back(place >= 0 ? place : glGetUniformLocation(program, (value.name + '_').c_str()));
    }
}

void Shader::Use() const {
    if (!program) Compile();
    glUseProgram(program);
}
