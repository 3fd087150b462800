namespace Content;

/// <summary>The title: a quiet room with a gate for each save slot.</summary>
static class Main
{
    const float GateDistance = 6, GateAngle = 32;

    static readonly Vector3 PartnerPlace = new(-1.2f, 0, 3);

    public static void Build(Scene scene)
    {
        scene.Create("Map", o => o.Add<Map>(m =>
        {
            m._HandType = Player.HandType.MenuHand;
            m._UseHandDeviceFunctionMask = true;
            m._MapSettings = o.Add<MapSettings>(s =>
            {
                s.PlayerEntryPoint = o.Child("PlayerEntryPoint").Transform;
                s.PartnerEntryPoint = o.Child("PartnerEntryPoint", p => p.Transform.SetPose(PartnerPlace, Maths.Euler(0, 158, 0))).Transform;
            });
        }));
        for (var slot = 0; slot < SaveDataManager.SaveSlotCount; slot++) Gate(scene, $"Slot{slot + 1}", slot, (slot - 1) * GateAngle, Const.FirstMapID);
        Gate(scene, "Gimmicks", slot: -1, angle: 180, "Test_Gimmicks");
    }

    static void Gate(Scene scene, string name, int slot, float angle, string firstMap) => scene.Create(name, o =>
    {
        var turn = Maths.Euler(0, angle, 0);
        o.Transform.SetPose(turn.Forward() * GateDistance, turn);
        o.Add<SaveSlotGate>(g => (g._Slot, g._FirstMapID) = (slot, firstMap));
    });
}
