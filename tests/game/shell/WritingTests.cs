/*
 * Checks that a form sent with nothing in it says which entry is missing and is then ready for
 * typing, for the pages listed below.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class WritingTests
{
    [Theory]
    [InlineData("alliance-ask", "Send", Refusals.NoPlayerWanted)]
    [InlineData("alliance-create", "Found the alliance", "Give it a name first!")]
    [InlineData("forum-write", "Pin it up", Refusals.NothingWritten)]
    [InlineData("player-rename", "Rename", "Please Enter First Name!")]
    [InlineData("press-write", "Publish", "Please fill in values")]
    public void Sending_an_empty_form_explains_the_missing_field_and_focuses_it(string page, string send, string why)
    {
        var play = new Play(new Gallery().Pages[page].Build(), page);
        play.See(send);
        foreach (var field in play.Screen.All().OfType<Field>().Where(field => field.Shown)) field.Text = "";
        play.Tap(send, wanted: why);
        // No field is tapped first, so the text reaches one only if a field has the focus after
        // the refusal.
        play.Type("Ann");
        play.See("Ann");
        Assert.Contains(play.Screen.All().OfType<Field>(), field => field.Text == "Ann");
    }
}
