using static Game.Spirit;

namespace Content;

/// <summary>Named like their rows in mobs.json.</summary>
public enum MobKind { Clapper, Piper, Top, Cart, Kite, Mask, Mortar }

/// <summary>The mob table: each kind of mobs.json in every weak element, with every drop.</summary>
public static class MobTable
{
    static readonly PerGame<MobParamSO> Expanded = new(Expand);

    public static MobParamSO Rows => Expanded.Value;

    /// <summary>The ID of a row. A mob that revives comes back when the charger that it dropped is used or ignored.</summary>
    public static string Id(MobKind kind, SpiritType weakness, SpiritType? drops = null, bool revives = false) =>
        drops == null ? $"{kind}_{weakness}" : $"{kind}_{weakness}_Drops{drops}{(revives ? "_Revives" : "")}";

    /// <summary>The row that all variants of a kind start from.</summary>
    public static MobParamSO.Data Of(MobKind kind) => Tables.Get<MobParamSO>("mobs").Get(kind.ToString());

    static MobParamSO Expand()
    {
        var table = new MobParamSO();
        foreach (var kind in Enum.GetValues<MobKind>())
            foreach (var weakness in Enum.GetValues<SpiritType>())
            {
                var plain = Of(kind) with { Id = Id(kind, weakness), WeakSpiritType = weakness };
                table.List.Add(plain);
                foreach (var drop in Enum.GetValues<SpiritType>())
                {
                    var dropper = plain with { DropCharger = true, DeadPopSpiritType = drop };
                    table.List.Add(dropper with { Id = Id(kind, weakness, drop, revives: true) });
                    // The last charger of a mob waits to be used, since a puzzle may depend on it.
                    table.List.Add(dropper with
                    {
                        Id = Id(kind, weakness, drop),
                        NoRespawnAfterDrop = true,
                        NonTouchChargerRespawnTime = 0,
                    });
                }
            }
        return table;
    }
}
