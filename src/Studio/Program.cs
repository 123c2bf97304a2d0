Twinsight.Engine.DrawingLibrary.Check();
return Twinsight.Studio.Commands.Run(args);
