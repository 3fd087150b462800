namespace Game
{
    /// <summary>A cut-scene clip that makes the chain fade away. It comes back with the next reset of the fetters.</summary>
    public sealed class FettersChainFadeOut : Clip<FettersChainFadeOutBehaviour>;

    public sealed class FettersChainFadeOutBehaviour : ClipBehaviour<FettersChainFadeOut>
    {
        static readonly NameHash Fade = "Fade";

        public override void OnStart(ClipFrame frame)
        {
            if (Partner.Instance.Fetters.ChainAnimator is not { } animator) return;
            animator.Enabled = true;
            animator.SetTrigger(Fade);
        }
    }
}

namespace CommonTracks
{
    public sealed class FettersChainFadeOutTrack : Track<Game.FettersChainFadeOut>;
}
