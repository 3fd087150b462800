namespace Game;

public sealed partial class VRManager
{
    public enum HMDType
    {
        Unknown = -1, Cosmos, Holographic, Index, Standalone, Vive, PSVR, PSVR2, Pico, Viveport,
    }

    public enum ControllerType
    {
        Unknown = -1, Rift, Quest, Quest2, Cosmos, Knuckles, Vive, Holographic, HPMotion, Move, DualShock4, Neo3, FocusPlus, Focus3,
    }
}
