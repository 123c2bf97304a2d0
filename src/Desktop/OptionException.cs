namespace Twinsight.Desktop;

/// <summary>Says what is wrong with the command line, in words for the person who typed it.</summary>
public sealed class OptionException(string message) : Exception(message);
