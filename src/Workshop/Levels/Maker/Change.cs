namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Something that one picture of a made level may show differently.</summary>
/// <param name="Thing">The place in the scene's painting order.</param>
/// <param name="How">With the thing and the kind it tells this change from all others.</param>
/// <param name="Before">The scene's own things that change or go: the thing itself, and its shadow.</param>
/// <param name="After">What is there instead.</param>
internal sealed record Change(int Thing, string Kind, string How, IReadOnlyList<Put> Before, IReadOnlyList<Put> After)
{
    public IEnumerable<Put> Without(Scene scene) => scene.Puts.Where(p => !p.IsGuest || Before.Contains(p));

    public IEnumerable<Put> With(Scene scene)
    {
        for (int i = 0; i < scene.Puts.Count; i++)
        {
            var put = scene.Puts[i];
            if (i == Thing)
                foreach (var changed in After) yield return changed;
            if (!put.IsGuest && !Before.Contains(put)) yield return put;
        }
    }

    public override string ToString() => $"{Thing} {Kind} {How}".TrimEnd();
}
