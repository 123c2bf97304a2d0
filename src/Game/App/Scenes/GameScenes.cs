namespace Twinsight.Game;

/// <summary>Makes the game's scenes known. Each begins as a context on an empty node, which fills it.</summary>
public static class GameScenes
{
    public static void Register()
    {
        Add<GdprSceneContext>(Scenes.Gdpr);
        Add<SplashSceneContext>(Scenes.Splash);
        Add<MenuSceneContext>(Scenes.Menu);
        Add<GameSceneContext>(Scenes.Game);
        Add<GamePictavoSceneContext>(Scenes.GamePictavo);
    }

    private static void Add<T>(Scenes scene) where T : SceneContext, new() =>
        App.Current.Scenes.Add((int)scene, scene.ToString(), static root => root.Add(new T()));
}
