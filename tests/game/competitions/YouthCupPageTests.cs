using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the Youth Cup for players under 20, from the registration to the knockouts.</summary>
public sealed class YouthCupPageTests : ClubTests
{
    /// <summary>The cup that accepts entries.</summary>
    Cup NextCup => World.CupRounds.NextCupOf(World.MatchKinds.Find<YouthCup>());

    CupEntry OwnEntry => World.EntriesOf[OwnClub.Id].Single();

    /// <summary>
    /// Unlocks the cup for the manager, and makes two of the club's players young enough to take part.
    /// </summary>
    List<Cricketer> UnlockCupWithTwoYoungsters()
    {
        const long Year = Player.DaysAYear * (long)WorldClock.Day;
        UnlockFeature(Feature.YouthCup);
        var players = World.PlayersOf(OwnClub).ToList();
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            foreach (var (index, player) in players.Index())
            {
                int age = index < 2 ? 16 : 40;
                World.Cricketers.Edit(player).BornAt = World.Now - age * Year;
            }
        });
        return players[..2];
    }

    void Enter(Cricketer player) => ChangeWorld(() => World.CupRounds.Enter(NextCup, OwnClub).PlayerIds = [player.Id]);

    /// <summary>Enters a player for the cup, and waits until it has been drawn.</summary>
    Cup TakePartInCup()
    {
        var cup = NextCup;
        Enter(UnlockCupWithTwoYoungsters()[0]);
        AdvanceToDraw(cup);
        return cup;
    }

    /// <summary>Opens the page, and closes the explanation that it shows at the first visit.</summary>
    void OpenCupPage()
    {
        Go(new ToYouthCup());
        Driver.See("Youngsters only");
        Driver.Press(Key.Escape);
        Driver.DontSee("Youngsters only");
    }

    string GetShownName(Cricketer player) => World.CardOf(player).GetDisplayName();

    /// <summary>Each club enters some of its players under 20.</summary>
    [Fact]
    public void Youth_Cup_task_leads_to_the_choice_of_young_players()
    {
        UnlockCupWithTwoYoungsters();
        Go(new ToTasks());

        Driver.Tap("Enter your youngsters in the Youth Cup", until: "Youngsters only");
        Driver.Press(Key.Escape);

        Driver.See("Under 20");
    }

    [Fact]
    public void Tips_tab_of_the_Youth_Cup_leads_to_the_squad_until_the_club_is_entered()
    {
        UnlockCupWithTwoYoungsters();
        OpenCupPage();

        Driver.Tap("Tips");
        Driver.Tap("Take part");

        Driver.See("Under 20");
    }

    /// <summary>Opens the list of the players who are young enough for the cup.</summary>
    void OpenYouthSquad()
    {
        Go(new ToYouthCup(OpenSquadTab: true));
        Driver.See("Youngsters only");
        Driver.Press(Key.Escape);
    }

    /// <summary>Each club enters some of its players under 20.</summary>
    [Fact]
    public void Selected_youngster_is_entered_for_the_Youth_Cup()
    {
        var youngster = UnlockCupWithTwoYoungsters()[0];
        OpenYouthSquad();

        Driver.Tap(GetShownName(youngster));
        Driver.Tap("Register 1");

        Driver.See("We're in");
        Assert.Equal([youngster.Id], OwnEntry.PlayerIds);
    }

    [Fact]
    public void Youth_Cup_cannot_be_entered_without_players()
    {
        UnlockCupWithTwoYoungsters();
        OpenYouthSquad();

        Driver.Tap(Game.FindDeep<YouthSquad>()!.RegisterButton);

        Driver.See("Choose your players first!");
    }

    [Fact]
    public void Club_can_withdraw_from_the_Youth_Cup_before_the_draw()
    {
        Enter(UnlockCupWithTwoYoungsters()[0]);
        OpenYouthSquad();

        Driver.Tap("Withdraw");

        Driver.See("Room for 512 clubs"); // all places are free again
        Assert.Empty(World.EntriesOf[OwnClub.Id]);
    }

    [Fact]
    public void Unsaved_choice_of_a_youngster_is_kept_during_a_visit_to_another_page()
    {
        var youngsters = UnlockCupWithTwoYoungsters();
        Enter(youngsters[0]);
        OpenYouthSquad();
        Driver.Tap(GetShownName(youngsters[1]));

        Go(new ToHome());
        Go(new ToYouthCup(OpenSquadTab: true));

        Driver.Tap("Update 2"); // saves the choice of both players
        Driver.See("Your squad has been changed.");
        Assert.Equal([youngsters[0].Id, youngsters[1].Id], OwnEntry.PlayerIds);
    }

    /// <summary>Managers tip the winners of eight matches, one of which is their own.</summary>
    [Fact]
    public void Tip_for_the_clubs_own_youth_match_is_kept_after_a_look_at_the_match()
    {
        TakePartInCup();
        OpenCupPage();
        Driver.See("8 tips to go");

        TipWinner(OwnClub);
        LookAtFirstMatch();

        Driver.See("7 tips to go");
    }

    PredictionPanel Tips => Game.FindDeep<PredictionPanel>(panel => panel.IsVisible)!;

    void TipWinner(Club club) => Driver.Tap(Tips.FindDeep<Toggle>(choice => choice.Name == club.Name)!);

    /// <summary>Opens the page of the first match that can be tipped, which is the club's own, and closes it again.</summary>
    void LookAtFirstMatch()
    {
        Driver.Tap(Tips.FindDeep<Link>()!);
        Driver.See("Upcoming match");
        Driver.Press(Key.Escape);
    }

    [Fact]
    public void Youth_squad_page_is_about_the_next_cup_once_the_current_one_is_drawn()
    {
        TakePartInCup();
        OpenCupPage();

        Driver.Tap(Game.FindDeep<YouthCupView>()!.Tabs.Children[YouthCupView.SquadTab]);

        Driver.See("Next cup");
    }

    [Fact]
    public void Link_to_a_youth_cup_opens_its_groups()
    {
        var cup = TakePartInCup();
        OpenCupPage();

        Go(new ToYouthCup(cup.Id));
        Driver.Tap("My group");

        Driver.See("Best players");
    }

    [Fact]
    public void Selected_knockout_round_stays_selected_while_another_page_is_open()
    {
        TakePartInCup();
        OpenCupPage();
        Driver.Tap("Knockout");
        Driver.Tap("Final");
        Driver.See("This round hasn't been drawn yet.");
        Assert.Equal("Final", GetSelectedRound());

        Go(new ToTeamMatches());
        PlayNextRound();
        Driver.Press(Key.Escape);
        Driver.Settle();

        Assert.Equal("Final", GetSelectedRound());
    }

    /// <summary>Lets a day pass in the world of the game, so that the cup goes on.</summary>
    void PlayNextRound() => AdvanceWorld(TimeSpan.FromMinutes(15));

    string GetSelectedRound() =>
        Game.FindDeep<RoundPicker>(rounds => rounds.IsVisible)!.FindDeep<Toggle>(round => round.IsOn)!.Name;
}
