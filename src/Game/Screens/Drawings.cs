namespace Twinsight.Game;

/// <summary>Finds the drawings that the screens are made of besides icons, such as the hand that shows what to do.</summary>
public static class Drawings
{
    public static SvgPicture Load(string name) =>
        App.Current.Resources.Load<SvgPicture>("drawings/" + name) ?? throw new FileNotFoundException($"The drawing '{name}' did not come with the program.");
}
