namespace Game;

/// <summary>Values for <see cref="RunsAttribute.Order"/> in <see cref="Phase.Step"/>, in execution order. The others have 0.</summary>
static class StepOrder
{
    /// <summary>The player and his pointer in menus, before everything that reacts to them.</summary>
    public const int Player = -10;
    public const int Partner = -5;

    /// <summary>After <see cref="Partner"/> has recorded her animator's state, by which her commands go.</summary>
    public const int PartnerAI = -4;

    /// <summary>Undoes what physics has pushed too far, before the mob moves on.</summary>
    public const int MobNavMeshClamp = -1;

    /// <summary>After <see cref="LocomotionAgent"/>, which hands the last step over to it.</summary>
    public const int ShortLocomotion = 1;

    /// <summary>After <see cref="RandomLipSync"/>, which writes the same animator parameters.</summary>
    public const int LipMotion = 1;

    /// <summary>After the player has walked.</summary>
    public const int EyeClearance = 10;
}
