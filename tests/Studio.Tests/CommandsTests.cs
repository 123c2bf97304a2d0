/*
 * Runs the program's entry point inside the test process with both console streams led into one
 * writer, then checks the exit code and the text. Help ends with 0 and a wrong command with 2.
 */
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
    public void Without_a_valid_command_the_program_explains_its_commands(string line, int code, params string[] said)
    {
        // The console's streams belong to the whole process, so they are kept here and put back in
        // the finally block even when the exit code is wrong.
        var (output, errors) = (Console.Out, Console.Error);
        var heard = new StringWriter();
        // Threads of another test may still write to both streams at once.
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
