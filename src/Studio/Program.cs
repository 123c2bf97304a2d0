using Twinsight.Studio.Art;
using Twinsight.Studio.Packages;

return args switch
{
    ["package", .. var rest] => PackageCommand.Run(rest),
    _ => ArtCommand.Run(args),
};
