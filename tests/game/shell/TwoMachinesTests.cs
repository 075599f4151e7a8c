using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages that a manager has left open on one machine while playing on another.</summary>
public sealed class TwoMachinesTests : ClubTests
{
    (GameManager Game, ScreenDriver Driver) otherMachine;

    ScreenDriver OtherDriver => otherMachine.Driver;

    void OpenOnOtherMachine(Route page)
    {
        if (otherMachine.Game == null)
            otherMachine = StartOtherMachine();
        OtherDriver.Screen.RunGuarded(() => otherMachine.Game.Go(page));
    }

    /// <summary>Moves the club from the qualifiers to a league whose clubs can enter cups.</summary>
    void JoinLeagueWithCups() =>
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(7);
            Manager.Glintcoins = 50;
            World.PopupsOf[Manager.Id].ForEach(World.Popups.MarkSeen);
        });

    [Fact]
    public void Home_page_shows_that_the_club_has_entered_a_cup_on_another_machine()
    {
        JoinLeagueWithCups();
        Go(new ToHome());
        OpenOnOtherMachine(new ToHome());
        OtherDriver.See("Take part");

        Driver.Tap("Take part");

        OtherDriver.See("We're in!");
    }

    /// <summary>
    /// In the fantasy league, managers choose eleven players of any club for a match day. With the first one, the button
    /// to choose them becomes a button to change them.
    /// </summary>
    [Fact]
    public void Fantasy_league_shows_that_players_were_chosen_on_another_machine()
    {
        var matchDay = AdvanceToFantasyMatchDay();
        JoinFantasyLeagueOnOtherMachine();
        OtherDriver.See("Choose eleven");

        int playerId = FindFantasyPlayer(matchDay);
        Game.Server.Send(ApiHelper.ChooseFantasyPlayers(matchDay.Id, [playerId]));

        OtherDriver.See("Change eleven");
    }

    void JoinFantasyLeagueOnOtherMachine()
    {
        OpenOnOtherMachine(new ToFantasyLeague());
        OtherDriver.Tap("For reputation"); // the group that costs nothing
    }

    /// <summary>Finds a player who can be chosen for a match day.</summary>
    int FindFantasyPlayer(FantasyDay matchDay)
    {
        var club = World.FantasyLeague.ClubsOf(matchDay)[0];
        return World.FantasyLeague.PlayersOf(club)[0].Id;
    }

    FantasyDay AdvanceToFantasyMatchDay()
    {
        JoinLeagueWithCups();
        while (World.FantasyLeague.Days.Count == 0)
            AdvanceWorld(TimeSpan.FromMinutes(1));
        ChangeWorld(() => World.PopupsOf[Manager.Id].ForEach(World.Popups.MarkSeen));
        return World.FantasyLeague.Days[0];
    }

    // what the captain does if he wins the toss
    const int BatFirst = 0;
    const int BowlFirst = 1;

    /// <summary>Saves the best line-up on the server.</summary>
    MatchOrder SaveLineup(int toss)
    {
        var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
        lineup.Toss = toss;
        ChangeWorld(() => World.Lineups.Save(OwnClub, matchId: 0, Lineups.Usual, lineup, lineup.Copy()));
        return lineup;
    }

    /// <summary>
    /// The first lesson for new managers takes a player out of the line-up, which counts as a change on the page.
    /// </summary>
    void SkipFirstLesson() => SetManagerLevel(7);

    bool ShowsToss(int toss) => OtherDriver.Screen.FindDeep<ElevenStep>()?.Toss.SelectedIndex == toss;

    [Fact]
    public void Lineup_page_shows_what_was_saved_on_another_machine()
    {
        SaveLineup(BowlFirst);
        OpenLineupOnOtherMachine();
        OtherDriver.WaitUntil(() => ShowsToss(BowlFirst));

        SaveLineup(BatFirst);

        OtherDriver.WaitUntil(() => ShowsToss(BatFirst));
    }

    void OpenLineupOnOtherMachine()
    {
        SkipFirstLesson();
        OpenOnOtherMachine(new ToLineup());
    }

    /// <summary>Players at the academy can't play. The page must notice that even if it has unsaved changes.</summary>
    [Fact]
    public void Edited_lineup_loses_a_player_who_goes_to_the_academy_on_another_machine()
    {
        var lineup = SaveLineup(BowlFirst);
        OpenLineupOnOtherMachine();
        OtherDriver.WaitUntil(() => ShowsToss(BowlFirst));
        OtherDriver.Tap("Bat"); // an unsaved change

        SendToAcademy(lineup.CaptainId);

        OtherDriver.See("1 place is free");
    }

    void SendToAcademy(int playerId) =>
        ChangeWorld(() =>
        {
            var student = World.Cricketers.Edit(World.Cricketers[playerId]);
            // the academy accepts only good and experienced players
            student.BattingSeam = 9000;
            student.Experience = 11_500;
            World.Academy.SendPlayer(OwnClub, student, Trait.All[0]);
        });

    /// <summary>Six players take part in a five-over match.</summary>
    [Fact]
    public void Five_over_lineup_shows_the_six_that_were_chosen_on_another_machine()
    {
        int[] newSix = [.. OwnClub.PlayerIds.TakeLast(6)];
        OpenOnOtherMachine(new ToFiveOverLineup());
        OtherDriver.See("6/6");
        Assert.NotEqual(newSix.Order(), ReadSix().Order());

        Game.Server.Send(ApiHelper.SaveFiveOverLineup([.. newSix]));

        OtherDriver.WaitUntil(() => ReadSix().Order().SequenceEqual(newSix.Order()));
    }

    /// <summary>Returns the IDs of the players in the five-over line-up on the other machine.</summary>
    IEnumerable<int> ReadSix() =>
        OtherDriver.Screen.FindDeep<FiveOverLineupView>()!.Slots.Select(slot => slot.Player?.Id ?? 0);

    /// <summary>A manager can keep up to 50 cards, each of which improves a player.</summary>
    [Fact]
    public void Coach_page_shows_a_card_that_was_won_on_another_machine()
    {
        OpenOnOtherMachine(new ToPersonalCoach());
        OtherDriver.See("You have no cards");

        ChangeWorld(() => World.CoachCards.Draw(Manager, level: 2));

        OtherDriver.See("1/50");
    }

    [Fact]
    public void Club_history_shows_a_record_that_was_set_on_another_machine()
    {
        const long HighestBalance = 987_654_321;
        OpenOnOtherMachine(new ToClubHistory());
        OtherDriver.See("Highest account balance");

        ChangeWorld(() => World.Bank.Pay(OwnClub, HighestBalance - OwnClub.Money, MoneyKind.Others, "A guest"));

        OtherDriver.See("987,654,321");
    }

    void SetMembership(TimeSpan timeLeft) =>
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + (long)timeLeft.TotalSeconds);

    [Fact]
    public void Membership_page_shows_that_the_manager_has_become_a_member_on_another_machine()
    {
        OpenOnOtherMachine(new ToMembership());
        OtherDriver.See("Become a member");

        SetMembership(TimeSpan.FromDays(10));

        OtherDriver.See("Renew Corvalant");
    }

    [Fact]
    public void Membership_page_shows_that_the_membership_was_renewed_on_another_machine()
    {
        SetMembership(TimeSpan.FromDays(10));
        OpenOnOtherMachine(new ToMembership());
        OtherDriver.See("10 days left");

        SetMembership(TimeSpan.FromDays(40));

        OtherDriver.See("40 days left");
    }

    [Fact]
    public void Membership_page_shows_that_the_membership_has_ended()
    {
        SetMembership(TimeSpan.FromMinutes(1));
        OpenOnOtherMachine(new ToMembership());
        OtherDriver.See("1 day left");

        AdvanceWorld(TimeSpan.FromMinutes(2));

        OtherDriver.See("Become a member");
    }

    [Fact]
    public void Task_beside_the_page_disappears_when_it_is_done_on_another_machine()
    {
        const string Task = "Today's free kit is in the shop";
        SetManagerLevel(4);
        Driver.Screen.SideMargin = 300; // a wide window shows the tasks beside the page
        Go(new ToFinances());
        Driver.WaitUntil(() => ShowsTask(Task));

        StartOtherMachine().Game.Server.Send(ApiHelper.CollectDailyKit());

        Driver.WaitUntil(() => !ShowsTask(Task));
    }

    /// <summary>Each gym session can be used once, and becomes free again after some time.</summary>
    [Fact]
    public void Task_beside_the_page_changes_when_gym_sessions_become_free()
    {
        UnlockFeature(Feature.Gym);
        TirePlayerAndUseUpGymSessions();
        Driver.Screen.SideMargin = 300; // a wide window shows the tasks beside the page
        Go(new ToFinances());
        Driver.WaitUntil(() => ShowsTask("Gym sessions ready for a tired player")); // with a countdown

        AdvanceTime(seconds: 90); // a session becomes free every 75 seconds

        Driver.WaitUntil(() => ShowsTask("1 of your players is tired"));
    }

    void TirePlayerAndUseUpGymSessions()
    {
        const long TotalSessions = 50;
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(World.PlayersOf(OwnClub)[0]).Fitness = 4 * SkillPoints.PerLevel - 1;
            World.Clubs.Edit(OwnClub).GymFullAt = World.Now + TotalSessions * Gym.SlotRefillTime;
        });
    }

    bool ShowsTask(string title) =>
        Game.FindDeep<OverviewTasks>()!.Lines.Any(line => line.IsVisible && line.Task.Title == title);
}
