/*
 * Drives single screens through taps, drags and keys, then checks what can be read or seen on
 * them. Each test puts a new screen into its own Play, and its steps build on each other, so their
 * order matters. Where finding a text isn't enough, the tests compare pictures, the heights of
 * texts or how often a text occurs.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class KeyScreenTests
{
    [Fact]
    public void A_new_name_crest_and_jersey_are_seen_on_the_club()
    {
        var play = new Play(new CreateClubScreen());
        var before = Preview(play);
        play.Tap("Harbour Hawks");
        // Selects the whole old name, so that typing replaces it instead of adding to it.
        play.Press(Key.A, command: true);
        play.Type("Ñandúes de Río");
        Assert.Equal(2, Reading.Of(play.Screen).Count(seen => seen.Is("Ñandúes de Río")));

        play.Drag(new(600, 860), new(100, 860));
        play.Wait(1);
        play.Tap(new SKPoint(360, 860));
        play.Wait(1);
        Assert.NotEqual(before, Preview(play));
    }

    /// <summary>The picture of crest and jersey, without the name below them.</summary>
    static byte[] Preview(Play play)
    {
        // Cuts out 676 by 200 pixels and returns them as PNG bytes, which the caller compares by
        // content.
        using var page = Screenshot.Take(play.Screen);
        using var part = page.Subset(new SKRectI(24, 120, 700, 320));
        using var png = part.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    [Fact]
    public void A_table_can_be_sorted_and_a_long_list_scrolled()
    {
        var play = new Play(new LeagueScreen());
        play.Tap("Top players");
        play.Tap("Wkts");
        // Top grows downwards, so the smaller value belongs to the row further up.
        Assert.True(Height("Ilse Brandt") < Height("Tobias Quill"));
        play.DontSee("Felix Okoro");
        play.Drag(new(360, 1000), new(360, 300));
        play.See("Felix Okoro");

        play.Tap("Wkts");
        play.Wait(.5);
        Assert.True(Height("Felix Okoro") < Height("Júlio Sant’Anna"));

        // Throws if the text can't be read at the moment, so a row must be scrolled into view
        // first.
        float Height(string text) => Reading.Of(play.Screen).First(seen => seen.Is(text)).Place.Top;
    }

    [Fact]
    public void A_raised_bid_leads_until_somebody_offers_more()
    {
        var play = new Play(new AuctionScreen());
        play.See("Lowest bid 565,000");
        play.Tap("Callum Reeve");
        play.See("Lowest bid 87,000");
        // Raises the bid by 25,000, from 87,000 to 112,000. Hidden nodes of the same name are
        // passed over.
        play.Tap(play.Screen.FindDeep<Node>(node => node.Name == "MoreButton" && node.Shown)!);
        play.See("112,000");
        play.Tap("Place bid");
        Assert.Equal(2, Count("You lead"));
        play.Until(() => Count("Outbid") == 2, seconds: 8);

        int Count(string text) => Reading.Of(play.Screen).Count(seen => seen.Is(text));
    }

    [Fact]
    public void Rewards_fly_into_the_purses()
    {
        var play = new Play(new SummaryScreen(SampleSummary.Won));
        play.DontSee("1,840");
        play.Tap("Collect all");
        play.See("1,840");
        play.See("1,864");
        play.See("325");
        play.See("Play More");
    }

    [Fact]
    public void The_dialog_keeps_all_else_away_until_it_is_answered()
    {
        var play = new Play(new PlayerProfileScreen { Selling = true });
        play.See("Sell Arjun Mehra?");
        play.Tap("Career");
        play.Wait(1);
        // The same tap opens the season below once the dialog is gone, which proves that it was
        // the dialog that held it back.
        play.DontSee("Season 13");
        play.See("Sell Arjun Mehra?");
        play.Press(Key.Escape);
        play.DontSee("Sell Arjun Mehra?");
        play.Tap("Career");
        play.See("Season 13");
    }

    [Fact]
    public void What_the_stopped_wheel_shows_is_what_the_ball_brings()
    {
        var play = new Play(new SampleMatch(roulette: true));
        // the openers are chosen for who lets the time pass
        play.Until(() => play.Screen.FindDeep<Wheel>() != null, seconds: 60);
        play.Tap("Stop");
        // Scores are runs/wickets: "W" must give 0/1, while any other name allows nought to two
        // runs.
        string[] scores = play.Screen.FindDeep<Wheel>()!.Pointed.Name switch
        {
            "4" => ["4/0"],
            "6" => ["6/0"],
            "W" => ["0/1"],
            _ => ["0/0", "1/0", "2/0"],
        };
        play.Until(() => play.Says("0.1 overs"), seconds: 15);
        Assert.Contains(Reading.Of(play.Screen), seen => scores.Contains(seen.Text));
    }
}
