# Draws the song covers.
draw_pictures(covers -w 512 -h 512)
