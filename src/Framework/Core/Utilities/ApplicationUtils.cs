using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>x</summary>
public static class ApplicationUtils
{
    public static string SaveDirectory => Path.Combine(App.Current.Files.DataFolder, "save");
}
