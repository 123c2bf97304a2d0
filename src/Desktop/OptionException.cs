namespace Twinsight.Desktop;

/// <summary>An error in the command line. The message is shown to the user.</summary>
public sealed class OptionException(string message) : Exception(message);
