using Twinsight.Studio.Art;
using Twinsight.Studio.Sound;
using Twinsight.Studio.Texts;

return args switch
{
    ["sound", .. var rest] => SoundCommand.Run(rest),
    ["texts"] => TextsCommand.Run(),
    _ => ArtCommand.Run(args),
};
