return Twinsight.Studio.Commands.Run(args);
