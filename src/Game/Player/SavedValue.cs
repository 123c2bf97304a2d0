using System.Globalization;

namespace Twinsight.Game;

/// <summary>A remote value that is saved at each start, when all A/B tests have started, and then stays the same until the next start.</summary>
public abstract class SavedValue(string key, string meaning) : RemoteValue(key, meaning)
{
    /// <summary>Saves the value that the servers have sent, or the player's default.</summary>
    public abstract void SetValueFromConfig(IConfigController config, PlayerOrigin player);
}

/// <summary>A saved remote value that is a whole number.</summary>
/// <param name="default">The value if the servers have sent none.</param>
public class SavedInt(string key, int @default, string meaning) : SavedValue(key, meaning)
{
    public int Default { get; } = @default;

    /// <summary>Returns the default of certain players, and null for all others.</summary>
    public Func<PlayerOrigin, int?>? DefaultFor { get; init; }

    /// <summary>The smallest <see cref="Value"/>; smaller numbers from the servers count as this one.</summary>
    public int Min { get; init; } = int.MinValue;

    /// <summary>Whether the value is saved only at the first start, so that later changes don't affect existing players.</summary>
    public bool IsForNewPlayers { get; init; }

    public int Value => Math.Max(Min, App.Current.Preferences.GetInt(Key, Default));

    /// <summary>Replaces the value until the next start.</summary>
    public void Override(int value) => App.Current.Preferences.SetInt(Key, value);

    public override void SetValueFromConfig(IConfigController config, PlayerOrigin player)
    {
        if (IsForNewPlayers && App.Current.Preferences.Has(Key)) return;
        Override(config.GetConfigValue(Key, DefaultFor?.Invoke(player) ?? Default));
    }

    public override string GetText(IConfigController config) => Value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A saved remote value that turns something on with 1, and off with any other number.</summary>
public sealed class SavedSwitch(string key, bool isOn, string meaning) : SavedInt(key, isOn ? 1 : 0, meaning)
{
    public bool IsOn => Value == 1;
}

/// <summary>A saved remote value that is a number with decimals.</summary>
/// <param name="default">The value if the servers have sent none.</param>
public sealed class SavedFloat(string key, float @default, string meaning) : SavedValue(key, meaning)
{
    public float Value => App.Current.Preferences.GetFloat(Key, @default);

    public override void SetValueFromConfig(IConfigController config, PlayerOrigin player) =>
        App.Current.Preferences.SetFloat(Key, config.GetConfigValue(Key, @default));

    public override string GetText(IConfigController config) => Value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A saved remote value that is a text.</summary>
/// <param name="default">The value if the servers have sent none.</param>
public sealed class SavedText(string key, string @default, string meaning) : SavedValue(key, meaning)
{
    public string Value => App.Current.Preferences.GetText(Key, @default);

    public override void SetValueFromConfig(IConfigController config, PlayerOrigin player) =>
        App.Current.Preferences.SetText(Key, config.GetConfigValue(Key, @default));

    public override string GetText(IConfigController config) => Value;
}

/// <summary>When and how the player started to play, which some defaults depend on.</summary>
public sealed record PlayerOrigin(AppVersionHelper Version, int DaysFromFirstSession, IQuorAbController AbTests);
