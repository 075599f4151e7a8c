/*
 * Tests the fantasy league at two levels. Some tests play in a running world: Change edits its
 * data directly, TurnUntil moves time on to the next stage of the cup, and Play taps and reads the
 * screen, so their steps build on each other and must keep their order. The others hand made-up
 * data to a single view or to a RealPage, which allows states that would take long to reach in
 * play. A view there is given the match days first, then the matches, then the manager's players.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Plays the fantasy league of the world cup, from selecting an eleven to its points and rankings.</summary>
public sealed class FantasyLeagueTests : ClubTests
{
    /// <summary>
    /// Seconds per turn. The division is between integers, so 900 / 24 gives 37 rather than 37.5.
    /// </summary>
    const int Hour = 15 * 60 / 24;

    /// <summary>
    /// Turns the world on in steps of Hour until the condition holds. It is checked before each
    /// turn, so nothing moves if it holds already, and it must be free of side effects because it
    /// runs many times. After 80 turns, or 2960 seconds, the final assertion fails the test instead
    /// of letting it loop forever.
    /// </summary>
    void TurnUntil(Func<bool> isSo)
    {
        for (int hours = 0; hours < 80 && !isSo(); hours++) Turn(TimeSpan.FromSeconds(Hour));
        Assert.True(isSo());
    }

    [Fact]
    public void Fantasy_league_offers_playing_for_coins_again_after_a_missed_match_day()
    {
        // With no coins, the manager can only join for reputation at first, and the later attempt
        // to pay must fail.
        Change(() => (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (1000, 0));
        TurnUntil(() => World.FantasyLeague.Days.Count == 1);
        Go(new ToFantasyLeague());
        Play.Tap("For reputation");
        TurnUntil(() => World.FantasyLeague.Days.Count == 2);
        Play.See("For 5 Glintcoins");
        // a manager who was away for a match day is asked only once
        TurnUntil(() => World.FantasyLeague.Days.Count == 3);
        Play.Wait(2);
        // the rankings show the latest match day that has begun
        Assert.Equal(1, Play.Screen.All().OfType<FantasyRankings>().First().MatchDay.Chosen);
        // The balance is still 0, so this tap leads to a refusal, which "Not now" closes.
        Play.Tap("For 5 Glintcoins");
        Play.Tap("Not now");
        // with enough coins, the manager is asked again
        Change(() => World.Managers.Change(Manager).Glintcoins = 5);
        Play.Tap("For 5 Glintcoins");
        // Declining must leave the offer in place, or the next tap would find nothing.
        Play.Tap("No");
        Play.Tap("For 5 Glintcoins");
        Play.Tap("Yes");
        Play.See("You play for Glintcoins.");
        Play.DontSee("The world cup is on!");
        // Days[2] is the third match day. The manager has chosen no players, yet paying alone
        // gives them an entry for that day, in the first group.
        Assert.Equal(1, World.FantasyLeague.Of(Manager, World.FantasyLeague.Days[2])!.Group);
    }

    [Theory]
    [InlineData(MatchStatus.Live, "choose an eleven for the next ones")]
    [InlineData(MatchStatus.Ended, "You had no eleven on this day")]
    public void Fantasy_league_explains_a_match_day_without_an_eleven(string status, string words)
    {
        var eleven = new FantasyEleven();
        var play = new Play(eleven);
        // One match day exists and DaysBegun is 1, so the day at index 0 has begun. The empty
        // player data below means that no eleven was chosen, and only the match status decides
        // between the two texts.
        eleven.Show(new FantasyLeagueData { MatchDaysId = [1], MatchDaysName = ["Quarter-finals"], DaysBegun = 1 }, chosen: 0);
        eleven.Show(new FantasyLeagueMatchDayData { MatchesList = [new() { Status = status }] }, ownTeamId: 1);
        eleven.Show(new FantasyLeagueSquadPlayersData());
        play.See(words);
    }

    [Fact]
    public void Fantasy_rankings_list_nearby_managers_right_above_the_managers_own_place()
    {
        var rankings = new FantasyRankings();
        var play = new Play(rankings);
        GreenLeaderboard Row(string name) => new() { User = new() { UserName = name, TeamId = 7 } };
        // The neighbours come without places, so these are counted back from the manager's own:
        // with rank 50 and two neighbours, Ben gets 48 and Cat 49.
        var board = new FantasyLeagueLeaderboardData { Leaderboard = [Row("Ann")], MembersClose = [Row("Ben"), Row("Cat")], CurrentUserRank = 50 };
        rankings.Show(new FantasyLeagueLeaderboard { Leaderboard1 = board }, ownTeamId: 1);
        play.See("48");
        play.See("49");
    }

    [Fact]
    public void Fantasy_rankings_update_when_a_match_score_changes()
    {
        // The canned ranking below captures this variable and reads it anew for each request, so a
        // later change shows up only if the page asks again.
        int points = 86;
        var page = new RealPage(new ToFantasyLeague(),
            (ApiHelper.GetMatchDays(), new FantasyLeagueData { MatchDaysId = [1], MatchDaysName = ["Final"], DaysBegun = 1 }),
            (ApiHelper.GetFantasyLeagueMatchesListDataForMatchDay(1),
                new FantasyLeagueMatchDayData { MatchesList = [new() { Id = 7, Status = MatchStatus.Live }] }),
            (ApiHelper.GetCurrentUserFantasyLeagueSquadPlayers(1), new FantasyLeagueSquadPlayersData()),
            (ApiHelper.GetWorldCupGroupsData(), new WorldCupGroupsData()), (ApiHelper.GetWorldCupMatchesList(), new WorldCupMatchesData()),
            new CannedAnswer(ApiHelper.GetFantasyLeagueLeaderboardData(1).Path, _ => new FantasyLeagueLeaderboard
            {
                Leaderboard1 = new() { LeaderboardTitle = "This day", Leaderboard = [new() { User = new() { UserName = "Ann" }, Points = points }] },
            }));
        var play = new Play(page);
        play.Tap("Rankings");
        play.See("86");
        // The points must change before the message arrives, because the message makes the page
        // request the ranking. Room 7 matches the Id of the live match above; the score itself
        // doesn't determine the points.
        points = 119;
        page.Game.Server.Hear(Rooms.OfMatch(7), new() { HomeTeamPerformance = "55/1" });
        play.See("119");
    }

    [Fact]
    public void Fantasy_page_reloads_when_the_next_world_cup_is_drawn()
    {
        bool looks = false;
        var eleven = new FantasyEleven { TimeHasCome = () => looks = true };
        var play = new Play(eleven);
        // The only match day has begun and its match has ended, so the view counts down to the
        // next draw instead, from 9. The end of the countdown is observed through the TimeHasCome
        // callback.
        eleven.Show(new FantasyLeagueData { MatchDaysId = [1], MatchDaysName = ["Final"], DaysBegun = 1, TimeToNextCup = 9 }, chosen: 0);
        eleven.Show(new FantasyLeagueMatchDayData { MatchesList = [new() { Status = MatchStatus.Ended }] }, ownTeamId: 1);
        eleven.Show(new FantasyLeagueSquadPlayersData());
        play.See("The next world cup is drawn in");
        play.Until(() => looks);
    }

    [Fact]
    public void Manager_selects_a_fantasy_eleven_and_a_captain_and_sees_the_points()
    {
        // 3 coins are fewer than the fee of 5, so each attempt to pay is refused until the balance
        // is raised near the end.
        Change(() => (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (1000, 3));
        Go(new ToFantasyLeague());
        Play.See("The next draw is in");
        TurnUntil(() => World.FantasyLeague.Days.Count == 1);
        var day = World.FantasyLeague.Days[0];

        Go(new ToHome());
        Play.Tap("World cup");
        Play.Tap("Your eleven");
        Play.See("The world cup is on!");
        Play.Tap("For 5 Glintcoins");
        Play.See("Not enough Glintcoins");
        Play.Tap("Not now");
        // Switching tabs keeps the page open, so the question that was put off must not return.
        Play.Tap("Rankings");
        Play.Tap("Your eleven");
        Play.Wait(1);
        Play.DontSee("The world cup is on!");

        // a newly opened page asks again, as the manager may have enough coins by now
        Go(new ToFantasyLeague());
        Play.Tap("For reputation");
        Play.See("Begins in");
        Play.Tap("Play for Glintcoins");
        Play.See("Not enough Glintcoins");
        Play.Tap("Not now");

        // however slow the server is, a match day that is still to come is never shown as missed
        Play.Lag = 1;
        Go(new ToFantasyLeague());
        Play.Until(() => Play.Says("Begins in"));
        Assert.False(Play.Says("You had no eleven"));
        Play.Lag = 0;

        Play.Tap("Captain");
        Play.See("Please select your fantasy squad first");
        Play.Tap("Choose eleven");
        // the list opens with the best players of all clubs
        Play.See(World.FantasyLeague.BestOf(day)[0].Name);
        // Choice 0 stands for the best players of all clubs, so club number n in ClubsOf has
        // choice n + 1: choice 1 shows ClubsOf(day)[0].
        Play.Screen.FindDeep<FantasySquadView>()!.FindDeep<Choices>()!.Choose(1);
        var club = World.FantasyLeague.ClubsOf(day)[0];
        Play.See(club.Name.ToUpperInvariant());
        Play.Tap("Bowler");
        Play.See(World.FantasyLeague.PlayersOf(club).Find(player => !FantasyLeague.Bats(player))!.Name);
        // the list of another club opens at the first player of the role that is still missing
        Play.Screen.FindDeep<FantasySquadView>()!.FindDeep<Choices>()!.Choose(2);
        Play.See(World.FantasyLeague.PlayersOf(World.FantasyLeague.ClubsOf(day)[1])[0].Name);
        Play.Screen.FindDeep<FantasySquadView>()!.FindDeep<Choices>()!.Choose(1);
        Play.Tap("Batsman");
        Play.Tap(World.FantasyLeague.PlayersOf(club)[0].Name);
        Play.Tap("Save 1/11");
        Play.See("You have chosen 1 of 11.");
        // Nobody was named captain, so the first chosen player has become captain by himself.
        Assert.Equal(World.FantasyLeague.PlayersOf(club)[0].Id, World.FantasyLeague.Of(Manager, day)!.CaptainId);

        Play.Wait(1);
        // While no captain is being selected, tapping the photo opens the player's page. After
        // "Captain", the same tap makes him captain.
        TapChosen();
        Play.Until(() => Game.Page!.Route is ToPlayer);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Game.Page!.Route is ToFantasyLeague);
        Play.Wait(1);
        // Escape cancels the selection of a captain without leaving the page
        Play.Tap("Captain");
        Play.Press(Key.Escape);
        Play.Tap("Captain");
        // Changing the manager updates the open page. The selection of a captain has to survive
        // that, or the tap below would open the player's page.
        Change(() => World.Managers.Change(Manager).Reputation++);
        Play.Wait(1);
        TapChosen();
        Play.See("His points count twice.");

        // a selection that is saved too late stays on the screen
        Play.Tap("Change eleven");
        Play.Tap(World.FantasyLeague.PlayersOf(club)[1].Name);
        Play.DontSee("You have chosen 1 of 11.");
        // The second player is selected but not saved while the day is still open, so the server
        // refuses the save that follows.
        TurnUntil(() => !World.FantasyLeague.IsOpen(day));
        Play.Wait(2);
        Play.Tap("Save 2/11");
        Play.See("This match day has begun.");
        Play.See("Save 2/11");
        // closing the selection asks for confirmation
        Play.Press(Key.Escape);
        Play.See("Forget your changes?");
        Play.Tap("No");
        Play.See("Save 2/11");
        Play.Wait(1);
        Play.Tap(Play.Screen.FindDeep<FantasySquadView>()!.CloseButton);
        Play.Tap("Yes");
        Play.DontSee("Save 2/11");

        TurnUntil(() => day.IsOver);
        Play.See("points");
        // the notice about the match day leads to its page
        Go(new ToHome());
        // Takes the page's id from the notice itself, which also proves that the manager was told
        // about the match day.
        int told = World.Notices.Of(Manager).Find(notice => notice.Page == PageNames.FantasyDay)!.PageId;
        Go(new ToFantasyDay(told));
        Play.Tap("To the next match day");
        Play.See("Choose eleven");
        Play.Tap("Rankings");
        Play.See("This day");

        Change(() => World.Managers.Change(Manager).Glintcoins = 5);
        // The page relies on the game's own copy of the balance, so the test waits for the new
        // amount to arrive before it tries to pay.
        Await(() => Game.Manager.Credits == 5);
        Play.Tap("Your eleven");
        Play.Tap("Play for Glintcoins");
        Play.Tap("Yes");
        Play.Tap("Rankings");
        Play.Tap("Your group");
        // Taps the last manager of group 1 on the newest match day. "Trophies" shows that the
        // manager's page has opened.
        Play.Tap(World.Managers[World.FantasyLeague.Ranking(World.FantasyLeague.Days[^1], inGroup: 1)[^1].ManagerId].Name, wanted: "Trophies");
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        // going back restores the ranking that was selected
        Play.Wait(2);
        // Several rankings may exist on the screen, but Single demands that exactly one is shown.
        var rankings = Play.Screen.All().OfType<FantasyRankings>().Single(rankings => rankings.Shown);
        Assert.Equal("Your group", rankings.FindDeep<Toggle>(choice => choice.On)!.Name);

        // Taps the photo of the chosen player. It works only while one player is chosen, as
        // SingleOrDefault throws if it finds two. While the page loads there is none, the pattern
        // doesn't match null, and the wait goes on until a photo is there with no offset left.
        void TapChosen()
        {
            PhotoPlayer? chosen = null;
            // the player may still be running to his position
            Play.Until(() => (chosen = Play.Screen.All().OfType<PhotoPlayer>().SingleOrDefault(place => place is { Shown: true, Player: not null }))
                is { Offset: var away } && away == default);
            Play.Tap(chosen!);
        }
    }
}
