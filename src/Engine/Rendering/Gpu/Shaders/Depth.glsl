// Depth only, for the shadow map and the depth pre-pass.
#ifdef PIXEL
void main() { fadeNear(); }
#endif
