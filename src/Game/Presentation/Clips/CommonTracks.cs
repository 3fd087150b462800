using Game;

namespace CommonTracks;

public sealed class TLChangeDisplayingSubtitleTrack : Track<TLChangeDisplayingSubtitle>;
