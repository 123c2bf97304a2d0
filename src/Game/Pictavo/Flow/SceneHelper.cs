namespace Twinsight.Game.Pictavo;

/// <summary>Opens the scene of the picture-pieces game, or leaves it, behind the loading window.</summary>
public static class SceneHelper
{
    /// <param name="onSceneLoaded">Called once, when the services of the new scene exist.</param>
    public static void LoadScene(Scenes scene, Action onSceneLoaded)
    {
        ProjectContext.Require<LoadingWindow>().Show(showBackButton: false);
        var project = ProjectContext.Instance;
        project.SceneContextInitialized += OnLoaded;
        ProjectContext.Require<SceneLoadHelper>().LoadScene(scene);

        void OnLoaded()
        {
            project.SceneContextInitialized -= OnLoaded;
            onSceneLoaded();
        }
    }
}
