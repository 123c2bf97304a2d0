namespace Twinsight.Game;

/// <summary>The features of the game that have something to show when a level is won. The window leaves no gap for one that does not exist.</summary>
public sealed record WinFeatures
{
    public IWinTournament? Tournament { get; init; }

    public IWinGoals? Goals { get; init; }

    /// <summary>Those that are bound as services.</summary>
    public static WinFeatures Find() => new()
    {
        Tournament = ProjectContext.GetInstance<IWinTournament>(),
        Goals = ProjectContext.GetInstance<IWinGoals>(),
    };
}

/// <summary>A feature with a tile in the window after a win.</summary>
public interface IWinFeature
{
    /// <summary>Builds the tile in a row, which says how large it is. It knows by itself whether there is something to show.</summary>
    AbstractWidgetController PutWidget(Node row);
}

/// <summary>The tournament.</summary>
public interface IWinTournament : IWinFeature;

/// <summary>Today's goals.</summary>
public interface IWinGoals : IWinFeature;
