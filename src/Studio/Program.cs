using Twinsight.Studio.Art;
using Twinsight.Studio.Sound;
using Twinsight.Studio.Texts;

return args switch
{
    ["texts"] => TextsCommand.Run(),
    ["sound", .. var rest] => SoundCommand.Run(rest),
    _ => ArtCommand.Run(args),
};
