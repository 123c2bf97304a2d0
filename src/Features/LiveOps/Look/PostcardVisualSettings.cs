namespace Twinsight.LiveOps;

/// <summary>The look of an event with postcards.</summary>
public sealed class PostcardVisualSettings
{
    public PostcardScreenSettings Screen { get; init; } = new();

    public PostcardLevelViewSettings Levels { get; init; } = new();

    /// <summary>The stamps on the cards, which show the senders.</summary>
    public Picture?[] Stamps { get; init; } = [];

    /// <summary>The picture below the cards, to the left or right of the button.</summary>
    public Picture? LeftObject { get; init; }

    /// <inheritdoc cref="LeftObject"/>
    public Picture? RightObject { get; init; }

    /// <summary>The colour of the water or land at the lower edge.</summary>
    public SKColor GroundColor { get; init; }
}

/// <summary>The size of the cards on each kind of device.</summary>
public sealed class PostcardScreenSettings
{
    public List<DeviceSetting> Settings { get; init; } = [new(), new() { IsTablet = true, PostcardSize = 440 }];

    /// <summary>Returns the first setting that matches the device, otherwise the first one in the list.</summary>
    public DeviceSetting GetSettings(bool isTablet, QuorScreenOrientation orientation) =>
        Settings.Find(setting => setting.IsTablet == isTablet && (setting.Orientation & orientation) != 0) ?? Settings.FirstOrDefault() ?? new DeviceSetting();

    /// <summary>The size of the cards on one kind of device.</summary>
    public sealed class DeviceSetting
    {
        public bool IsTablet { get; init; }

        public QuorScreenOrientation Orientation { get; init; } = QuorScreenOrientation.Everything;

        public int PostcardSize { get; init; } = 314;
    }
}

/// <summary>The look of the levels on a postcard.</summary>
public sealed class PostcardLevelViewSettings
{
    public float SelectedAnimationScale { get; init; } = 0.8f;

    public float SelectedAnimationDuration { get; init; } = 0.6f;

    public List<PostcardLevelViewDifficultySetting> Difficulties { get; init; } = [];
}

/// <summary>The colours for levels of one difficulty.</summary>
public sealed record PostcardLevelViewDifficultySetting(int Difficulty, SKColor BackgroundColor, SKColor MainColor, SKColor ProgressBackgroundColor);
