try
{
    // Nearly every command paints.
    Twinsight.Engine.SystemLibraries.Check();
}
catch (PlatformNotSupportedException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
return Twinsight.Studio.Commands.Run(args);
