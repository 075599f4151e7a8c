/*
 * Types into the form for a new club and picks a crest, then checks the preview, the hint about
 * short names and where the form leads.
 */
namespace Vantrel.Game.Tests;

public class CreateClubScreenTests
{
    [Fact]
    public void The_club_above_the_form_follows_what_is_typed_and_chosen()
    {
        var page = new CreateClubScreen();
        var play = new Play(page);
        play.Tap("Harbour Hawks");
        // Selects the proposed name, so that typing replaces it instead of adding to it.
        play.Press(Key.A, command: true);
        play.Type("মেঘনা Ñandúes");
        play.See("মেঘনা Ñandúes");
        play.Drag(new(600, 860), new(100, 860));
        play.Wait(1);
        var before = Pictures.Take(play.Screen);
        play.Tap(new SKPoint(360, 860));
        play.Wait(1);
        Assert.InRange(page.Crests.Chosen, 3, 12);
        Assert.NotEqual(Preview(before), Preview(Pictures.Take(play.Screen)));
    }

    [Fact]
    public void A_name_that_is_too_short_is_told_and_keeps_the_way_on_shut()
    {
        // Fails the test if the form opens anything while the name is too short; replaced below
        // once that has been checked.
        var page = new CreateClubScreen { Open = _ => Assert.Fail("founded a club without a name") };
        var play = new Play(page);
        play.Tap("Niamh Brennan");
        play.Press(Key.A, command: true);
        play.Type("N");
        play.See("At least 3 letters");
        play.Tap(page.FoundButton);

        string opened = "";
        page.Open = name => opened = name;
        play.Tap(page.Manager);
        play.Type("iamh");
        play.DontSee("At least");
        play.Press(Key.Enter);
        Assert.Equal("dashboard", opened);
    }

    static byte[] Preview(SKImage page)
    {
        // Cuts out a fixed area of 316 by 320 pixels, so changes elsewhere, as in the crest list,
        // don't count.
        using var part = page.Subset(new SKRectI(24, 120, 340, 440));
        return part.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
