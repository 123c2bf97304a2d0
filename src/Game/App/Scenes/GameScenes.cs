namespace Twinsight.Game;

/// <summary>Registers the game's scenes. Each scene starts as an empty node with a context, which creates the contents.</summary>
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
