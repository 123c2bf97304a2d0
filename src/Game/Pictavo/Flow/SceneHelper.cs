namespace Twinsight.Game.Pictavo;

/// <summary>Leads into the scene of the picture pieces and out of it, behind the loading window.</summary>
public static class SceneHelper
{
    /// <param name="onSceneLoaded">Called once, when the scene's services exist.</param>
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
