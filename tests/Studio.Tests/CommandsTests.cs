namespace Twinsight.Studio.Tests;

public sealed class CommandsTests
{
    [Theory]
    [InlineData("", 0, "check [level]", "sound check", "texts ", "package ")]
    [InlineData("--help", 0, "check [level]", "sound check", "texts ", "package ")]
    [InlineData("paint forest", 2, "no command 'paint'", "--help")]
    [InlineData("sound loud", 2, "sound render", "sound balance")]
    [InlineData("pack forest", 2, "pack <level> <file.zip>")]
    [InlineData("texts en", 2, "texts ")]
    public void Whoever_does_not_know_the_commands_is_told_them(string line, int code, params string[] said)
    {
        var (output, errors) = (Console.Out, Console.Error);
        var heard = new StringWriter();
        // What another test has begun may still write to both at once.
        var either = TextWriter.Synchronized(heard);
        Console.SetOut(either);
        Console.SetError(either);
        try
        {
            Assert.Equal(code, Commands.Run(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
        }
        finally
        {
            Console.SetOut(output);
            Console.SetError(errors);
        }
        Assert.All(said, text => Assert.Contains(text, heard.ToString()));
    }
}
