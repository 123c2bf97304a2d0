namespace Twinsight.Framework.UI.Themes;

/// <summary>What one theme holds for one module: colours and pictures by the module's own keys.</summary>
public abstract class AbstractThemeSettingBase
{
    public abstract string SettingName { get; }

    public abstract bool GetColor(string key, out SKColor color);

    public abstract bool GetSprite(string key, out Picture? sprite);
}
