/*
 * Checks that EqualsCode compares a code with the whole comma-separated entries of a list: "pt" is
 * found in "pt-BR, PT" through its second entry, but not in "pt-BR", and the upper-case argument
 * "PT" is refused.
 */
namespace Twinsight.Extras.Tests;

public sealed class LanguageCodesTests
{
    [Theory]
    [InlineData("pt-BR, PT", "pt", true)]
    [InlineData("pt-BR, PT", "pt-br", true)]
    [InlineData("pt-BR, PT", "PT", false)]
    [InlineData("pt-BR", "pt", false)]
    public void A_language_code_is_found_only_as_a_whole_and_in_lower_case(string codes, string code, bool isFound) =>
        Assert.Equal(isFound, LocalizationFileExtensions.EqualsCode(codes, code));
}
