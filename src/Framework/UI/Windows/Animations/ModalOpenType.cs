namespace Twinsight.Framework.UI.Animations;

/// <summary>Whether a sheet comes over the others or takes the place of one.</summary>
public enum ModalOpenType { New, Change }
