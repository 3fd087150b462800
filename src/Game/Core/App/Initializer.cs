using System.Globalization;

namespace Game;

/// <summary>Settles what holds for the whole program: a quiet log, and numbers and dates that look the same everywhere.</summary>
public sealed class Initializer : Component
{
    protected override void Wake()
    {
        Log.Enabled = false;
        CultureInfo.CurrentCulture = new CultureInfo("ja-JP");
    }
}
