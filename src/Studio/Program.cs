using Twinsight.Studio.Art;
using Twinsight.Studio.Sound;

return args is ["sound", .. var rest] ? SoundCommand.Run(rest) : ArtCommand.Run(args);
