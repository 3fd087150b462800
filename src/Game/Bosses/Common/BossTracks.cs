using Game;

namespace CommonTracks;

public sealed class BossCommandTrack : Track<BossCommand>;

public sealed class ShowBossCoreBreakEffectTrack : Track<ShowBossCoreBreakEffect>;

public sealed class ShowBossRemoveEffectTrack : Track<ShowBossRemoveEffect>;

public sealed class BossGodBindPartnerTrack : Track<BossGodBindPartner>;

public sealed class BossKirinHidePartnerTrack : Track<BossKirinHidePartner>;
