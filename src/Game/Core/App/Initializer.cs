using System.Globalization;

namespace Game;

/// <summary>Applies process-wide settings: log output off, and a fixed culture for formatting numbers and dates.</summary>
public sealed class Initializer : Component
{
    protected override void Wake()
    {
        Log.Enabled = false;
        CultureInfo.CurrentCulture = new CultureInfo("ja-JP");
    }
}
