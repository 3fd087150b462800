namespace Game;

/// <summary>Why a press that looked useful did nothing. The player is told so by the key hint of the same name.</summary>
public enum ClickRefusal
{
    None,

    /// <summary>There is nothing on the launch pad.</summary>
    PadEmpty,

    /// <summary>Only the partner can work it, and she isn't there.</summary>
    NeedsPartner,

    /// <summary>The lightning rod has nothing to draw: its post holds no charge.</summary>
    NoLightning,

    /// <summary>The charger's spirit is still in a hand or in flight, or is growing again.</summary>
    ChargerEmpty,

    /// <summary>The spirit is an enemy's, which drops it when beaten.</summary>
    BeatFirst,

    /// <summary>The other hand carries something.</summary>
    CarriesAlready,

    /// <summary>It is seen through a lattice.</summary>
    BehindLattice,

    /// <summary>It is out of reach for the pointer, or for the spirit that the hand holds.</summary>
    TooFar,

    /// <summary>The hand holds something, so its device can't be put down.</summary>
    HandFull,

    /// <summary>Something lies on the object or blocks it from above, so it slipped out of the magnet.</summary>
    PressedDown,

    /// <summary>A scene that can be skipped is playing, and the hands are idle meanwhile.</summary>
    SceneRuns,
}
