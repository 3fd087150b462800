using Game;

namespace CommonTracks;

public sealed class BossKirinHidePartnerTrack : Track<BossKirinHidePartner>;
