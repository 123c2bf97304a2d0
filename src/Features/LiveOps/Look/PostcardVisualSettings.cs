namespace Twinsight.LiveOps;

/// <summary>What an event with postcards looks like.</summary>
public sealed class PostcardVisualSettings
{
    public PostcardScreenSettings Screen { get; init; } = new();

    public PostcardLevelViewSettings Levels { get; init; } = new();

    /// <summary>What is stuck on each card, and tells who has sent it.</summary>
    public Picture?[] Stamps { get; init; } = [];

    /// <summary>Stands below the cards, on both sides of the button.</summary>
    public Picture? LeftObject { get; init; }

    /// <inheritdoc cref="LeftObject"/>
    public Picture? RightObject { get; init; }

    /// <summary>The water or land at the lower edge.</summary>
    public SKColor GroundColor { get; init; }
}

/// <summary>How large the cards are on each kind of device.</summary>
public sealed class PostcardScreenSettings
{
    public List<DeviceSetting> Settings { get; init; } = [new(), new() { IsTablet = true, PostcardSize = 440 }];

    /// <summary>The first that suits the device, else the first.</summary>
    public DeviceSetting GetSettings(bool isTablet, QuorScreenOrientation orientation) =>
        Settings.Find(setting => setting.IsTablet == isTablet && (setting.Orientation & orientation) != 0) ?? Settings.FirstOrDefault() ?? new DeviceSetting();

    /// <summary>The measures for one kind of device.</summary>
    public sealed class DeviceSetting
    {
        public bool IsTablet { get; init; }

        public QuorScreenOrientation Orientation { get; init; } = QuorScreenOrientation.Everything;

        public int PostcardSize { get; init; } = 314;
    }
}

/// <summary>The look of the levels that lie on a postcard.</summary>
public sealed class PostcardLevelViewSettings
{
    public float SelectedAnimationScale { get; init; } = 0.8f;

    public float SelectedAnimationDuration { get; init; } = 0.6f;

    public List<PostcardLevelViewDifficultySetting> Difficulties { get; init; } = [];
}

/// <summary>The colours of one difficulty.</summary>
public sealed record PostcardLevelViewDifficultySetting(int Difficulty, SKColor BackgroundColor, SKColor MainColor, SKColor ProgressBackgroundColor);
