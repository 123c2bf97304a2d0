namespace Twinsight.Game;

/// <summary>Whether an image has the light theme's picture in both themes, one for each, or keeps what it has.</summary>
public enum ThemeChangedTextureBehaviour { SameTexture = 0, DifferentTextures = 1, NoChangeTexture = 2 }
