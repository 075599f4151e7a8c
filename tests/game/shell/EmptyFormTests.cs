/*
 * Empties the visible fields of gallery pages that hold a form, presses the send button and waits
 * for the explanation that belongs to the missing field. Text typed next, without choosing a
 * field, must turn up in a text field, which shows that the refusal also moved the focus.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class EmptyFormTests
{
    [Theory]
    [InlineData("alliance-ask", "Send", Refusals.NoPlayerWanted)]
    [InlineData("alliance-create", "Found the alliance", "Give it a name first!")]
    [InlineData("forum-write", "Pin it up", Refusals.TextMissing)]
    [InlineData("player-rename", "Rename", "Please enter a first name!")]
    [InlineData("press-write", "Publish", "Please fill this in")]
    public void Sending_an_empty_form_explains_the_missing_field_and_focuses_it(
        string galleryPage,
        string sendButton,
        string explanation
    )
    {
        var driver = new ScreenDriver(new Gallery().Pages[galleryPage].Build(), galleryPage);
        driver.See(sendButton);
        ClearFields(driver);

        driver.Tap(sendButton, until: explanation);
        // No field is tapped before typing, so the name can only arrive if the refused form gave a
        // field the focus.
        driver.Type("Ann"); // goes into the field that has the focus

        driver.See("Ann");
        Assert.Contains(driver.Screen.DescendantsAndSelf().OfType<TextField>(), field => field.Text == "Ann");
    }

    static void ClearFields(ScreenDriver driver)
    {
        var fields = driver.Screen.DescendantsAndSelf().OfType<TextField>().Where(field => field.IsVisible).ToList();
        // Without this check, a page on which no field is visible would be sent unchanged.
        Assert.NotEmpty(fields);
        foreach (var field in fields)
            field.Text = "";
    }
}
