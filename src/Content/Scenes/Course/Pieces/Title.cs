using static Content.Kit;

namespace Content;

static class TitlePiece
{
    /// <summary>
    /// A floating caption in large letters. Inactive at first; when switched on, it moves to just above the player's eye level.
    /// </summary>
    public static SceneObject Title(this Kit kit, Vector3 at, string captionId, float yaw = 0) => kit.Put("Title", at, yaw, o =>
    {
        o.SetActive(false);
        o.Add(new PositionToEyeLevel { _OffsetY = 0.45f });
        o.AddShadowlessMesh(kit.SharedMesh("Title", m => m.Plate(3.4f, 0.7f, 0.16f)), Surfaces.UnlitTransparent(Color.Hex("#1B1A24E0")));
        var text = o.Child("Text", t => t.Transform.LocalPosition = -Vector3.UnitZ * 0.02f).Add(new TextMesh { Size = 3.2f });
        o.Add(new Sign { Captions = AddCaption(o, captionId, text) });
    });
}
