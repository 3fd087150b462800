// Depth only, for the shadow map.
#ifdef PIXEL
void main() { }
#endif
