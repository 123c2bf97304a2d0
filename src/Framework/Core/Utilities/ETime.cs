namespace Twinsight.Framework.Core;

/// <summary>The time of day as the modules read it.</summary>
public static class ETime
{
    public static DateTime Now => App.Current.Clock.LocalNow;
}
