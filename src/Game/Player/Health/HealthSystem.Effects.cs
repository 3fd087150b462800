namespace Game;

public sealed partial class HealthSystem
{
    /// <summary>Effects for the remaining health, sorted by ascending threshold.</summary>
    public sealed class HPEffectMapping : EffectMapping<GradualHPEffectData>
    {
        /// <summary>Shows the first entry whose threshold is above the health, and hides all others.</summary>
        public GradualHPEffectData? ShowHPEffect(int hp) => Show(Find(e => hp < e.HP));
    }

    /// <summary>Effects for hits, sorted by ascending damage.</summary>
    public sealed class HitEffectMapping : EffectMapping<GradualHitEffectData>
    {
        public GradualHitEffectData? GetEffect(float damage) => Find(e => e.Damage >= damage);

        /// <summary>Shows the first entry that covers this much damage, and hides all others.</summary>
        public GradualHitEffectData? ShowHitEffect(float damage) => Show(GetEffect(damage));
    }

    public abstract class EffectMapping<T> : List<T> where T : GradualEffectData
    {
        internal void HideAll() => Show(null);

        private protected T? Show(T? chosen)
        {
            foreach (var effect in this)
                if (effect.EffectRoot != chosen?.EffectRoot) effect.EffectRoot.Alive()?.SetActive(false);
            chosen?.EffectRoot.Alive()?.SetActive(true);
            return chosen;
        }
    }
}
