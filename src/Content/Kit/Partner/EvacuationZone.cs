namespace Content;

public static class EvacuationZonePiece
{
    /// <summary>
    /// Adds an inactive trigger to a piece that moves. Activate it for the move: the partner then takes refuge on the fetters, which are
    /// carried, pushed or dropped instead of being left in mid-air.
    /// </summary>
    public static SceneObject AddEvacuationZone(this SceneObject piece, Vector3 center, Vector3 size) => piece.Child("Evacuation", o =>
    {
        o.SetActive(false);
        Kit.AddTriggerBox(o, center, size);
        o.Add<PartnerEvacuationTrigger>();
    });
}
