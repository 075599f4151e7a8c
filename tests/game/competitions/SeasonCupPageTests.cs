using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the Challenger Cup and the Independence Cup, from the invitation to the first opponent.</summary>
public sealed class SeasonCupPageTests : ClubTests
{
    Club Club => OwnClub;

    public SeasonCupPageTests() =>
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(Club);
            World.Managers.Edit(Manager).Glintcoins = 20;
            Manager.Reputation = Reputations.PointsOf(7);
        });

    [Fact]
    public void Challenger_Cup_entry_is_followed_by_a_boost_and_an_opponent()
    {
        Go(new ToChallengerCup());
        Driver.Tap("Get your pass");
        Driver.See("Which boost do we want");
        Driver.Tap("Fielding +30%");
        Driver.Tap("Done");
        Driver.See("Draw in");
        Assert.Equal(4, World.EntriesOf[Club.Id].Single().Boost);

        AdvanceWorld(TimeSpan.FromMinutes(75));
        Go(new ToHome());
        ClosePopups();
        Go(new ToChallengerCup());
        Driver.See("Round of 128 in");
        Driver.See("Set line-up");
    }

    [Fact]
    public void Challenger_Cup_page_updates_the_scores_of_live_matches()
    {
        var match = new Match
        {
            Id = 7,
            Status = MatchStatus.Live,
            HomeTeamId = 7,
            HomeTeamName = "York",
            AwayTeamId = 2,
            AwayTeamName = "Bath",
        };
        var cup = SampleCups.Challenger(1, 3);
        cup.NextMatch = match;
        cup.Matches = [Json.CreateFromJson<Match>(match.EncodeToJson())];
        var page = new GamePage(new ToChallengerCup(), (ApiHelper.GetChallengerCup(), cup)) { Presses = ["Matches"] };
        var driver = new ScreenDriver(page);
        driver.See("Our cup matches");
        page.Game.Server.Receive(Rooms.OfMatch(match.Id), new() { HomeTeamScore = "55/1" });
        driver.WaitUntil(() =>
            driver.Screen.FindDeep<CupMatchesView>()!.FindDeep<Label>(score => score.Text == "55/1") != null
        );
    }

    [Fact]
    public void Climber_stays_on_his_step_when_the_Challenger_Cup_is_refreshed()
    {
        var cup = SampleCups.Challenger(won: 2);
        var driver = new ScreenDriver(new GamePage(new ToChallengerCup(), (ApiHelper.GetChallengerCup(), cup)));
        driver.See("Round 3 of");
        var stairs = driver.Screen.FindDeep<CupStairs>()!;
        driver.WaitUntil(() => stairs.ClimberPosition == 2);
        driver.Wait(2);

        driver.Screen.RunGuarded(() => GameManager.FindFor(stairs)!.Page!.Resume());

        for (int check = 0; check < 10; check++)
        {
            driver.Wait(.1);
            Assert.Equal(2, stairs.ClimberPosition);
        }
    }

    [Fact]
    public void Selected_boost_stays_selected_when_the_Challenger_Cup_is_drawn()
    {
        int requests = 0;
        var open = new ChallengerCupPage { CanRegister = true, TimeLeft = 5 };
        var entered = new ChallengerCupPage
        {
            HasEntered = true,
            IsBoostSettled = false,
            BoostNames = ["Batting +10%", "Fielding +10%"],
            TimeLeft = 5,
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToChallengerCup(),
                new CannedAnswer(ApiHelper.GetChallengerCup().Path, _ => requests++ == 0 ? open : entered),
                (ApiHelper.EnterChallengerCup(), new ChallengerCupRegisterResponse())
            )
        );
        driver.Tap("Get your pass");
        driver.Tap("Fielding +10%");
        driver.WaitUntil(() => requests > 2);
        driver.Wait(.5);
        var view = driver.Screen.FindDeep<ChallengerCupView>()!;
        Assert.True(view.BoostButton.Enabled);
        Assert.Equal(1, view.Boosts.SelectedIndex);
    }

    [Fact]
    public void Home_offers_a_boost_instead_of_entry_after_entering_the_Challenger_Cup()
    {
        Go(new ToHome());
        ClosePopups();
        Driver.Tap("Challenger Cup");
        Driver.Tap("Take part");
        Driver.See("We're in!");
        Driver.Press(Key.Escape);
        Driver.Tap("Challenger Cup");
        Driver.See("Which boost do we want");
    }

    [Fact]
    public void Home_offers_the_Challenger_Cup_once_the_manager_can_afford_it()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 0);
        Go(new ToHome());
        ClosePopups();
        Driver.Wait(5);
        Driver.DontSee("Take part");
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 20);
        Go(new ToSquadUpdate());
        Go(new ToHome());
        Driver.See("Take part");
    }

    [Fact]
    public void First_Independence_Cup_boost_applies_to_all_tickets_until_one_is_changed()
    {
        Go(new ToIndependenceCup());
        Driver.Tap("Join");
        Driver.Tap("Enter another team");
        Driver.Tap("Yes");
        Driver.See($"{Club.Name} II");
        Driver.Tap("Choose a boost");
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() is { IsNoticed: true });
        Driver.Tap(Game.FindDeep<BoostView>()!.ApplyButton);
        Driver.See("Choose a new boost first!");
        Driver.Tap("Batting +10%");
        Driver.Tap("Use it");
        Driver.Tap("Ticket 1");
        Driver.Wait(1);
        Driver.Tap("Batting +10%");
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() is { IsNoticed: true });
        Driver.Tap("Fielding +30%");
        Driver.Tap("Use it");
        Driver.WaitUntil(() => Game.FindDeep<BoostView>() == null);
        Assert.Equal([4, 1], World.EntriesOf[Club.Id].Select(entry => entry.Boost));
    }
}
