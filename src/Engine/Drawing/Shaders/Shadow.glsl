// Depth alone, for the sun's view.
#ifdef PIXEL
void main() { }
#endif
