using Twinsight.Studio.Art;
using Twinsight.Studio.Texts;

return args is ["texts"] ? TextsCommand.Run() : ArtCommand.Run(args);
