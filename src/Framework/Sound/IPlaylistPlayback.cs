namespace Twinsight.Framework.Sound;

/// <summary>Says which piece of a playlist comes next, without end.</summary>
internal interface IPlaylistPlayback
{
    AudioClipModel Next();
}
