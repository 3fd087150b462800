using static Game.Spirit;

namespace Content;

/// <summary>The mob table: each species in every weak element, with every drop.</summary>
public static class MobTable
{
    static readonly PerGame<MobParamSO> Variants = new(static () => new());
    static readonly PerGame<Dictionary<string, MobSpecies>> BySpeciesName = new(static () => []);

    public static MobParamSO Rows => Variants.Value;
    public static IEnumerable<MobSpecies> Species => BySpeciesName.Value.Values;

    /// <summary>The ID of a row. A mob that revives comes back when the charger that it dropped is used or ignored.</summary>
    public static string Id(MobSpecies species, SpiritType weakness, SpiritType? drops = null, bool revives = false) =>
        drops == null ? $"{species.Name}_{weakness}" : $"{species.Name}_{weakness}_Drops{drops}{(revives ? "_Revives" : "")}";

    /// <summary>Fills the table when a game starts. Throws if a species has no row in mobs.json, or a row no species.</summary>
    public static void AddAll()
    {
        Variants.Value = new();
        BySpeciesName.Value = [];
        Array.ForEach(MobSpecies.All, Add);
        if (Tables.Get<MobParamSO>("mobs").List.Find(row => !BySpeciesName.Value.ContainsKey(row.Id)) is { } row)
            throw new InvalidDataException($"There is no mob species for the row \"{row.Id}\" of mobs.json.");
    }

    public static void Add(MobSpecies species)
    {
        BySpeciesName.Value.Add(species.Name, species);
        foreach (var weakness in Enum.GetValues<SpiritType>())
        {
            var plain = species.Row with { Id = Id(species, weakness), Species = species.Name, WeakSpiritType = weakness };
            Rows.List.Add(plain);
            foreach (var drop in Enum.GetValues<SpiritType>())
            {
                var dropper = plain with { DropCharger = true, DeadPopSpiritType = drop };
                Rows.List.Add(dropper with { Id = Id(species, weakness, drop, revives: true) });
                // The last charger of a mob waits to be used, since a puzzle may depend on it.
                Rows.List.Add(dropper with
                {
                    Id = Id(species, weakness, drop),
                    NoRespawnAfterDrop = true,
                    NonTouchChargerRespawnTime = 0,
                });
            }
        }
        Rows.Initialize();
    }
}
