using Twinsight.Studio.Art;
using Twinsight.Studio.Packages;
using Twinsight.Studio.Sound;

return args switch
{
    ["package", .. var rest] => PackageCommand.Run(rest),
    ["sound", .. var rest] => SoundCommand.Run(rest),
    _ => ArtCommand.Run(args),
};
