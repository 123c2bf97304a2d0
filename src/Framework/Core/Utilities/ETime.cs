using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>The time of day as the modules read it.</summary>
public static class ETime
{
    public static DateTime Now => App.Current.Clock.LocalNow;

    /// <summary>Nothing has to be prepared; modules call it when they start.</summary>
    public static void Initialize(IDataProvider dataProvider) { }
}
