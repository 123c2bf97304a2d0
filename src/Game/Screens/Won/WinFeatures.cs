namespace Twinsight.Game;

/// <summary>The features with something to show after a win. Missing features leave no gap.</summary>
public sealed record WinFeatures
{
    public IWinTournament? Tournament { get; init; }

    public IWinGoals? Goals { get; init; }

    /// <summary>Returns the features that are registered as services.</summary>
    public static WinFeatures Find() => new()
    {
        Tournament = ProjectContext.GetInstance<IWinTournament>(),
        Goals = ProjectContext.GetInstance<IWinGoals>(),
    };
}

/// <summary>A feature with a tile in the window after a win.</summary>
public interface IWinFeature
{
    /// <summary>Creates the tile in a row, which sets its size. The tile decides by itself whether there is something to show.</summary>
    AbstractWidgetController PutWidget(Node row);
}

/// <summary>The tournament.</summary>
public interface IWinTournament : IWinFeature;

/// <summary>Today's goals.</summary>
public interface IWinGoals : IWinFeature;
