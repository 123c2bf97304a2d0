using Twinsight.Studio.Art;
using Twinsight.Studio.Packages;
using Twinsight.Studio.Sound;
using Twinsight.Studio.Texts;

return args switch
{
    ["package", .. var rest] => PackageCommand.Run(rest),
    ["sound", .. var rest] => SoundCommand.Run(rest),
    ["texts"] => TextsCommand.Run(),
    _ => ArtCommand.Run(args),
};
