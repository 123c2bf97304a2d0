namespace Twinsight.Framework.Core;

/// <summary>The current time for the modules.</summary>
public static class ETime
{
    public static DateTime Now => App.Current.Clock.LocalNow;
}
