/*
 * Plays through the pages of both cups as a manager would, by tapping texts and waiting for others
 * to appear. Four tests run in the simulated world: they open pages with Go, and check what is
 * shown or which entries the world has stored. The other two, about live scores and the draw,
 * build a RealPage from prepared answers and drive it with their own Play, so that they decide
 * what the server says.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the Challenger Cup and the Independence Cup, from the offer to take part to the first opponent.</summary>
public sealed class GreatCupTests : ClubTests
{
    Club Club => Own;

    /// <summary>
    /// xUnit creates the class anew for each test, so these coins and this reputation are there
    /// again every time. A test that needs another balance has to set it afterwards.
    /// </summary>
    public GreatCupTests() => Change(() =>
    {
        World.Pyramid.TakeIn(Club);
        World.Managers.Change(Manager).Glintcoins = 20;
        Manager.Reputation = Reputations.PointsOf(7);
    });

    [Fact]
    public void Challenger_cup_entry_is_followed_by_a_boost_and_an_opponent()
    {
        Go(new ToChallengerCup());
        Play.Tap("Get your pass");
        Play.See("What should lift our team");
        Play.Tap("Fielding +30%");
        Play.Tap("Done");
        Play.See("Draw in");
        // The entry stores the boost as a number: 4 is Fielding +30%, tapped above.
        Assert.Equal(4, World.EntriesOf[Club.Id].Single().Boost);

        Turn(TimeSpan.FromMinutes(75));
        Go(new ToHome());
        LeaveNews();
        Go(new ToChallengerCup());
        Play.See("Round of 128 in");
        Play.See("Set line-up");
    }

    [Fact]
    public void Challenger_cup_page_updates_the_scores_of_live_matches()
    {
        var match = new Match { Id = 7, Status = MatchStatus.Live, HomeTeamId = 7, HomeTeamName = "York", AwayTeamId = 2, AwayTeamName = "Bath" };
        var cup = SampleCups.Challenger(1, 3);
        (cup.CurrentlyPlayingMatch, cup.MatchesData) = (match, [Json.CreateFromJson<Match>(match.EncodeToJson())]);
        var page = new RealPage(new ToChallengerCup(), (ApiHelper.ChallengerCupOverview(), cup)) { Presses = ["Matches"] };
        var play = new Play(page);
        play.See("Our cup matches");
        // The match was loaded without a score, so 55/1 can only reach the page through this
        // message to the match's room.
        page.Game.Server.Hear(Rooms.OfMatch(match.Id), new() { HomeTeamPerformance = "55/1" });
        play.Until(() => play.Screen.FindDeep<CupMatchesView>()!.FindDeep<Label>(score => score.Text == "55/1") != null);
    }

    [Fact]
    public void Selected_boost_stays_selected_when_the_challenger_cup_is_drawn()
    {
        // Counts the requests for the overview: the first is answered with the open registration,
        // later ones with an entry that has no saved boost.
        int asked = 0;
        var open = new ChallengerCupOverviewData { ShowRegistration = true, TimeLeft = 5 };
        var entered = new ChallengerCupOverviewData
        {
            ShowChallengerPage = true, BoostPerformanceSelected = false, BoostData = ["Batting +10%", "Fielding +10%"], TimeLeft = 5,
        };
        var play = new Play(new RealPage(
            new ToChallengerCup(), new CannedAnswer(ApiHelper.ChallengerCupOverview().Path, _ => asked++ == 0 ? open : entered),
            (ApiHelper.RegisterForChallengerCupLiveOps(), new ChallengerCupRegisterResponse())));
        play.Tap("Get your pass");
        play.Tap("Fielding +10%");
        // The third request is the second for the entered state. The pause after it lets the
        // answer reach the view.
        play.Until(() => asked > 2);
        play.Wait(.5);
        var view = play.Screen.FindDeep<ChallengerCupView>()!;
        Assert.True(view.BoostButton.Enabled);
        // Counted from zero, so 1 is Fielding +10%, the second of BoostData.
        Assert.Equal(1, view.Boosts.Chosen);
    }

    [Fact]
    public void Home_offers_a_boost_instead_of_entry_after_entering_the_challenger_cup()
    {
        Go(new ToHome());
        LeaveNews();
        Play.Tap("Challenger Cup");
        Play.Tap("Take part");
        Play.See("We are in!");
        // Leaves without choosing a boost, so the next tap meets an entry that still lacks one.
        Play.Press(Key.Escape);
        Play.Tap("Challenger Cup");
        Play.See("What should lift our team");
    }

    [Fact]
    public void Home_offers_the_challenger_cup_once_the_manager_can_afford_it()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 0);
        Go(new ToHome());
        LeaveNews();
        // Gives an unwanted offer time to appear before its absence is checked.
        Play.Wait(5);
        Play.DontSee("Take part");
        Change(() => World.Managers.Change(Manager).Glintcoins = 20);
        Go(new ToSquadUpdate());
        Go(new ToHome());
        Play.See("Take part");
    }

    [Fact]
    public void First_independence_cup_boost_applies_to_all_tickets_until_one_is_changed()
    {
        Go(new ToIndependenceCup());
        Play.Tap("Join");
        Play.Tap("Another team");
        Play.Tap("Yes");
        Play.See($"{Club.Name} II");
        Play.Tap("Choose a boost");
        Play.Until(() => Game.FindDeep<BoostView>() is { IsSeen: true });
        Play.Tap(Game.FindDeep<BoostView>()!.ApplyButton);
        Play.See("Choose a new boost first!");
        Play.Tap("Batting +10%");
        Play.Tap("Use it");
        Play.Tap("Ticket 1");
        Play.Wait(1);
        Play.Tap("Batting +10%");
        Play.Until(() => Game.FindDeep<BoostView>() is { IsSeen: true });
        Play.Tap("Fielding +30%");
        Play.Tap("Use it");
        Play.Until(() => Game.FindDeep<BoostView>() == null);
        // Ticket 1 now has Fielding +30% (4), while the second ticket keeps Batting +10% (1) from
        // the first choice.
        Assert.Equal([4, 1], World.EntriesOf[Club.Id].Select(entry => entry.Boost));
    }
}
