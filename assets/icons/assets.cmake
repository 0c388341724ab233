# Draws the icons in white and large enough for every use. The game scales them down.
draw_pictures(icons -w 192 -h 192)
