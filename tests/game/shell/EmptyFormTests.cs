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
    public void Sending_an_empty_form_explains_the_missing_field_and_focuses_it(string page, string send, string why)
    {
        var driver = new ScreenDriver(new Gallery().Pages[page].Build(), page);
        driver.See(send);
        foreach (var field in driver.Screen.DescendantsAndSelf().OfType<TextField>().Where(field => field.IsVisible))
            field.Text = "";
        driver.Tap(send, wanted: why);
        driver.Type("Ann");
        driver.See("Ann");
        Assert.Contains(driver.Screen.DescendantsAndSelf().OfType<TextField>(), field => field.Text == "Ann");
    }
}
