// Depth alone, for the sun's view and for what is hidden.
#ifdef PIXEL
void main() { }
#endif
