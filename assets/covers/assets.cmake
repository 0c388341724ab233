# Song covers.
draw_pictures(covers -w 256 -h 256)
