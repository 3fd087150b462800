namespace Game;

/// <summary>A map's entry on the map selection board. It shows the stars and secret points of the map's record.</summary>
public class MapSelectObject : Component
{
    public string _MapId = "";
    public MapSelect _MapSelect = null!;
    public Renderer[] _ScoreStarRenderers = [], _SecretPointRenderers = [];
    public Texture _ScoreStarActive = Texture.White, _ScoreStarNonActive = Texture.White;
    public Texture _SecretPointActive = Texture.White, _SecretPointNonActive = Texture.White;
    public TextController? _TextController;

    /// <summary>A null record clears the entry, which may still show another slot's marks.</summary>
    public virtual void Show(UserData.MapRecord? record)
    {
        MenuWidgets.ShowMarks(_ScoreStarRenderers, record?.Rank ?? 0, _ScoreStarActive, _ScoreStarNonActive);
        MenuWidgets.ShowMarks(_SecretPointRenderers, record?.SecretPoint ?? 0, _SecretPointActive, _SecretPointNonActive);
    }

    protected static bool IsPerfect(UserData.MapRecord? record) => record?.Marks == Const.MapRankMax + Const.SecretPointMax;

    protected override void OnEnable()
    {
        _TextController?.ChangeLanguage();
        Show(_MapSelect.GetMapRecord(_MapId));
    }
}

/// <summary>An entry that can be selected. It also shows time and score, and is bright for a perfect record.</summary>
public sealed class MapSelectObjectOpen : MapSelectObject
{
    public TextMesh _ClearTime = null!, _ScoreValue = null!;
    public VRUIButton _MapSelectButtonOpen = null!;

    /// <summary>Indexed by <see cref="VRUIButton.ButtonType"/>.</summary>
    public Texture[] _TexturesButtonOpenBright = [], _TexturesButtonOpenDark = [];

    public override void Show(UserData.MapRecord? record)
    {
        base.Show(record);
        _ClearTime.Text = record == null ? "" : GameUtils.CreateClearTimeResult(record.ClearTimeMs);
        _ScoreValue.Text = record == null ? "" : MenuWidgets.FormatScore(record.Score);
        var textures = IsPerfect(record) ? _TexturesButtonOpenBright : _TexturesButtonOpenDark;
        for (var i = 0; i < textures.Length; i++) _MapSelectButtonOpen.SetButtonTexture(textures[i], i);
        _MapSelectButtonOpen.ApplyButtonType();
    }
}

/// <summary>An entry that only shows its record.</summary>
public sealed class MapSelectObjectClose : MapSelectObject
{
    public Renderer _MapSelectButtonClose = null!;
    public Texture _TextureButtonBright = Texture.White, _TextureButtonDark = Texture.White;

    public override void Show(UserData.MapRecord? record)
    {
        base.Show(record);
        _MapSelectButtonClose.Values.Set("_MainTex", IsPerfect(record) ? _TextureButtonBright : _TextureButtonDark);
    }
}
