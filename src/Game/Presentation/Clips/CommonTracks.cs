/*
 * Pairs clip types with tracks that hold only that type, so that a sequence can group and find its
 * clips by the track's type. No track here adds behaviour: what happens during playback is decided
 * by the clip class named as the type argument and by the behaviour that this clip builds.
 */
using Game;

namespace CommonTracks;

public sealed class TLChangeDisplayingSubtitleTrack : Track<TLChangeDisplayingSubtitle>;
public sealed class AnimatorSetBoolTrack : Track<AnimatorSetBool>;
public sealed class AnimatorSetTriggerTrack : Track<AnimatorSetTrigger>;
public sealed class BlowOffTrack : Track<BlowOffPlayable>;
public sealed class MoveOnBezierCurveTrack : Track<MoveOnBezierCurve>;
public sealed class SetParentConstraintTrack : Track<SetParentConstraint>;
public sealed class SetFullBodyBipedIKEnabledTrack : Track<SetFullBodyBipedIKEnabled>;
public sealed class TLLookAtTargetTrack : Track<TLLookAtTarget>;
public sealed class ActivateSceneObjectPlayableTrack : Track<ActivateSceneObjectPlayable>;
public sealed class SetPartnerSoundMaskTrack : Track<SetPartnerSoundMask>;
public sealed class TLScreenFadeTrack : Track<TLScreenFade>;
public sealed class TLShowLinkEffectTrack : Track<TLShowLinkEffect>;
public sealed class TLSetTextureByLanguageTrack : Track<TLSetTextureByLanguage>;
public sealed class UpdateTrophyTrack : Track<UpdateTrophyPlayable>;
public sealed class TLPlayMovieTrack : Track<TLPlayMovie>;
