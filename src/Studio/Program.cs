try
{
    // Nearly every command paints, which requires the system's graphics libraries.
    Twinsight.Engine.SystemLibraries.Check();
}
catch (PlatformNotSupportedException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
return Twinsight.Studio.Commands.Run(args);
