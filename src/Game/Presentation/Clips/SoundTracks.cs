/*
 * Gives each kind of sound clip its own track, with a shared base that admits sound clips only.
 * The facial expression track looks up TLSoundPlayVoiceTrack by its type, so voice lines must stay
 * on that track.
 */
using Game;

namespace SoundTracks;

public abstract class SoundTrackAsset<T> : Track<T> where T : SoundPlayableAsset;

public sealed class TLSoundPlaySETrack : SoundTrackAsset<TLSoundPlaySE>;
public sealed class TLSoundAgentPlayTrack : SoundTrackAsset<TLSoundAgentPlay>;
public sealed class TLSoundPlayVoiceTrack : SoundTrackAsset<TLSoundPlayVoice>;
public sealed class TLSoundPlayBGMTrack : SoundTrackAsset<TLSoundPlayBGM>;
public sealed class TLSoundStopBGMTrack : SoundTrackAsset<TLSoundStopBGM>;
public sealed class TLSoundSoundStopEnvSETrack : SoundTrackAsset<TLSoundSoundStopEnvSE>;
public sealed class TLSoundSetDuckingTrack : SoundTrackAsset<TLSoundSetDucking>;
