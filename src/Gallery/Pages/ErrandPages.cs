namespace Twinsight.Gallery;

/// <summary>The errands: short scenes in which an animal brings an offer's reward.</summary>
internal static class ErrandPages
{
    private static readonly string[] RewardIcons = ["bulb-color", "life-full", "clock-color", "coin", "crown-color"];

    /// <summary>Plays the errands one after another over a level.</summary>
    [GalleryPage("errands")]
    public static void BuildErrands(Node page, PageSteps steps)
    {
        GameScreenPages.BuildCombo(page);
        int turn = 0;
        Node? shown = null;
        Next();
        foreach (var _ in Errands.All.Skip(1)) steps.Do("Show the next errand", Next);

        void Next()
        {
            var before = shown;
            shown = new Node("Errand", page).Stretch();
            int now = turn++;
            ErrandCard.Put(shown, Errands.All[now % Errands.All.Count](), RewardIcons[now % RewardIcons.Length], () =>
            {
                if (now == turn - 1 && page.ActiveInTree) Next();
            });
            before?.Destroy();
        }
    }
}
