namespace Vantrel.Core.Tests;

public class AbusiveWordsTests
{
    /// <summary>Only white space separates words, so one with an exclamation mark counts as another word.</summary>
    [Theory]
    [InlineData("you BASTARD", true)]
    [InlineData("Dear friends,\nbastard", true)]
    [InlineData("bastard!", false)]
    [InlineData("shitake", false)]
    public void Only_whole_words_are_abusive(string text, bool abusive) =>
        Assert.Equal(abusive, AbusiveWords.ContainedIn(text));
}
