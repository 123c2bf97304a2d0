using Twinsight.Studio.Art;

return ArtCommand.Run(args);
