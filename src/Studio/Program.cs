using Twinsight.Studio.Sound;

return args is ["sound", .. var rest] ? SoundCommand.Run(rest) : 2;
