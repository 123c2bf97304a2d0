using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Tells the player's group in each A/B test. The game does not go on before this answers, so it always does.</summary>
internal sealed class AbModule : NativeModule
{
    public AbModule(NativeSide side, PlatformSettings settings)
    {
        Do("AbTestInit", Tell);
        Do<string>("AbTestInit", _ => Tell());
        Answer<string, string>("GetAbTestGroup", test => settings.AbGroups.GetValueOrDefault(test, ""));

        void Tell() => side.Send("EABTestUpdated", JsonSerializer.Serialize(settings.AbGroups));
    }
}
