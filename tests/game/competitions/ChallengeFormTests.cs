using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the forms in which the manager sets up a match, with canned responses.</summary>
public class ChallengeFormTests
{
    /// <summary>Opens a form for a match against the sample's rival, who agrees to every kind of match.</summary>
    static ScreenDriver OpenForm(Route form)
    {
        var offer = SampleChallenges.Offer;
        int rivalId = offer.RivalTeamId;
        return new(
            new GamePage(
                form,
                (ApiHelper.GetExhibitionOptions(rivalId), offer),
                (ApiHelper.GetFriendlyOptions(rivalId), offer),
                (ApiHelper.GetInstantMatchOptions(rivalId), offer),
                (ApiHelper.GetRevengeOptions(matchId: 1), offer),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
    }

    [Theory]
    [InlineData(ChallengeKind.Blitz)]
    [InlineData(ChallengeKind.Friendly)]
    public void Challenge_form_keeps_the_chosen_pitch_when_the_kind_of_match_changes(ChallengeKind kind)
    {
        var driver = OpenForm(new ToChallenge(SampleChallenges.Offer.RivalTeamId, "Challenge"));
        driver.Tap("Green");

        SelectKind(driver, kind);
        SelectKind(driver, ChallengeKind.Exhibition); // the kind for which the pitch was chosen

        Assert.Equal("Green pitch", driver.Screen.FindDeep<ChallengeView>()!.Pitch.PitchName);
    }

    static void SelectKind(ScreenDriver driver, ChallengeKind kind)
    {
        var form = driver.Screen.FindDeep<ChallengeView>()!;
        driver.Tap(form.Kinds.Children[(int)kind]);
        driver.Settle();
        Assert.Equal(kind, form.Kind);
    }

    /// <summary>The match begins as soon as the other manager accepts, so it has no fixed time yet.</summary>
    [Fact]
    public void Manager_who_has_asked_for_revenge_sees_when_and_where_it_is_played()
    {
        var offer = SampleChallenges.Offer;
        var revenge = new Challenge { StartsImmediately = true, VenueText = "At Harbour Hawks" };
        var driver = new ScreenDriver(
            new GamePage(
                new ToRevenge(MatchId: 1),
                (ApiHelper.GetRevengeOptions(matchId: 1), offer),
                (ApiHelper.SubmitRevengeMatchChallenge(0, 0, "", 0, "", new()), new TeamPage()),
                (ApiHelper.GetTeamPage(offer.RivalTeamId), offer),
                (ApiHelper.GetPendingRequests(), new PendingRequestsData { SentChallenges = [revenge] })
            )
        );

        driver.Tap("Take revenge");

        driver.See("Once they accept");
        driver.See("At Harbour Hawks");
    }

    /// <summary>
    /// After a lost league match, the manager can win the missed prize, a victory kit, in another match against the
    /// same club.
    /// </summary>
    [Fact]
    public void Revenge_form_says_that_a_blitz_wins_no_victory_kit()
    {
        var driver = OpenForm(new ToRevenge(MatchId: 1));

        driver.Tap("Blitz", until: "Play 10"); // a blitz consists of ten matches
        driver.See("can't win the victory kit");

        driver.Tap("Instant");
        driver.DontSee("can't win the victory kit");
    }
}
