/*
 * Follows tournaments in long scenarios, from joining and inviting to the draw, the rounds and the
 * prizes. One group of tests runs against a whole world: Change prepares it, Go opens a page, Play
 * taps and reads, and Turn or Pass lets time go by. The other group builds a RealPage with
 * prepared answers to the page's requests, and sends live messages through the page's Server.Hear.
 * In both, a test waits for a text or a view before it goes on, because pages update with a delay.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class TournamentTests : ClubTests
{
    /// <summary>
    /// The length of a day in the game's world in real seconds, 900. Half of it, 450, is enough to
    /// get past the next draw in the tests below.
    /// </summary>
    const int Day = 15 * 60;

    [Fact]
    public void Manager_enters_a_tournament_follows_it_and_sees_the_place_reached()
    {
        // Three Glintcoins lie between the two fees: enough for the Rookie Cup at 2, but one short
        // of the Rising Cup at 4.
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 3);
        });
        Go(new ToTournaments());
        Play.See("150K for the winner");
        Assert.Equal((Look.Currency.Glintcoins, "2"), Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
        Open("Rising Cup");
        Play.Tap("Join");
        Play.See("You need 1 more Glintcoin to enter this tournament!");
        Play.Tap("Not now");
        // The popup of the Rising Cup has to close before another tile can be opened.
        Play.Press(Key.Escape);
        Open("Rookie Cup");
        Play.Tap("Join");
        Play.See("There's still some time to our first match!");
        Play.Press(Key.Escape);
        Play.See("You are in!");
        Play.Tap("My team");
        // Closes the list of players but stays on the tournament's page, where "About" is tapped
        // next.
        Play.Press(Key.Escape);
        Play.Tap("About");
        Play.Tap("Invite managers");
        Play.Tap("Invite");
        Play.See("Invited");
        Play.Press(Key.Escape);
        // Together, the two presses lead from the invitations back to the list of tournaments,
        // which has the "T20 pool".
        Play.Press(Key.Escape);
        Play.ScrollTo("T20 pool");

        // Single also checks that the failed attempt at the Rising Cup left no entry behind.
        var cup = World.Cups[World.EntriesOf[Manager.ClubId].Single().CupId];
        Turn(TimeSpan.FromSeconds(Day / 2));
        Play.See("We begin the Rookie Cup against");
        Go(new ToTournaments());
        Play.See("Quarter-final");
        // Once the cup is drawn, the button leads to it and has no price.
        Assert.Null(Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
        // Ends as soon as the cup is over. The limit of seven days keeps a cup that doesn't finish
        // from blocking the test run.
        for (int days = 0; days < 7 && !cup.IsOver; days++) Turn(TimeSpan.FromSeconds(Day));
        Go(new ToRewardedTournaments(cup.Id));
        Play.See("More cups");
        // The club plays with its normal strength, so its place isn't known in advance. The
        // expected text is chosen from the place that the world reports.
        int place = CupRounds.PlaceOf(cup, World.CupRounds.EntryOf(cup, Own)!);
        Play.See(place switch
        {
            1 => "The cup is yours!", 2 => "You finished second", 3 => "You reached the semi-finals", _ => "You reached the quarter-finals",
        });
    }

    [Fact]
    public void Refund_for_leaving_a_tournament_can_pay_for_another_one()
    {
        // Four Glintcoins pay for the Rising Cup, level 1, and leave nothing. The Rookie Cup can
        // then be paid for from the refund of 4.
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 4);
            World.CupRounds.Enter(World.CupRounds.Open(World.MatchKinds.Find<Tournaments>(), level: 1), Manager);
        });
        Go(new ToTournaments());
        Play.See("See the cup");
        Open("Rookie Cup");
        Play.See("We leave the Rising Cup for it, and have 4 Glintcoins back");
        Play.Tap("Join");
        Play.Tap("Leave it");
        Play.See("You are in!");

        // nobody can be invited after the draw
        Play.Tap("Invite");
        // Seen before the draw, so that its absence afterwards means something.
        Play.See("Invite managers");
        Turn(TimeSpan.FromSeconds(Day / 2));
        Play.DontSee("Invite managers");
    }

    [Fact]
    public void Tournament_prizes_are_revealed_card_by_card_before_the_cup()
    {
        Change(() =>
        {
            var club = Own;
            World.Pyramid.TakeIn(club);
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 10);
            // Without a level, this gives the Rookie Cup, as the news on the home page shows.
            var cup = World.CupRounds.Open(World.MatchKinds.Find<Tournaments>());
            // The news below needs the club's entry, so entering comes first.
            World.CupRounds.Enter(cup, Manager);
            World.CupNews.TellEnd(cup, World.CupRounds.EntryOf(cup, club)!, club, place: 2, money: 0, reputation: 0, new()
            {
                PccRewards = [World.CoachCards.Draw(Manager, 3).Show(), World.CoachCards.Draw(Manager, 4).Show()],
            });
        });
        Go(new ToHome());
        Play.See("We are second in the Rookie Cup!");
        Play.Tap("Collect");
        // The cards take a moment to appear. Without the wait, the loop could end before the first
        // one.
        Play.Until(() => Game.FindDeep<KitOpeningView>() != null);
        // Stops when the last card has been revealed, and at the latest after 20 presses, so that
        // a view that stays open fails the test instead of hanging it.
        for (int presses = 0; presses < 20 && Game.FindDeep<KitOpeningView>() != null; presses++)
        {
            Play.Press(Key.Enter);
            Play.Wait(.5);
        }
        Play.Until(() => Game.Page?.Route is ToRewardedTournaments);
    }

    [Fact]
    public void Tournaments_page_shows_a_tile_again_after_its_cup_was_visited()
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(10);
            // Waiting popups would cover the page. The copy is needed because the queue changes
            // during the loop.
            foreach (var popup in World.PopupQueue.ToList()) World.PopupQueue.Remove(popup);
        });
        Go(new ToTournaments());
        // The second and third passes are the real test: they find the tile again after its cup
        // was visited.
        for (int times = 0; times < 3; times++)
        {
            TrophyTile? tile = null;
            // The outer variable is set inside the condition, so it holds the visible tile as soon
            // as the wait ends. The inner name stands for the candidate being tested.
            Play.Until(() => (tile = Game.FindDeep<TrophyTile>(tile => tile is { Name: "Challenger Cup", Shown: true })) != null);
            tile!.Reveal();
            Play.Wait(.5);
            Play.Tap(tile);
            // The list must have been left before Escape is pressed, or the key would go to the
            // wrong page.
            Play.Until(() => !tile.Shown);
            Play.Press(Key.Escape);
        }
    }

    [Fact]
    public void Next_tournament_is_offered_when_the_current_one_is_drawn()
    {
        Change(() =>
        {
            var club = Own;
            World.Pyramid.TakeIn(club);
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(6);
            // the club has won as much as a season allows, so that the manager can't enter any tournament
            World.Bank.Pay(club, 500_000, MoneyKind.Tournaments, "Won before");
        });
        Go(new ToTournaments());
        Play.ScrollTo("a season allows no more");
        // Remembers the countdown, then goes three seconds past its end. With 200 left, 203 go by.
        // The old countdown can't exceed 200 again, so a higher value belongs to the next
        // tournament.
        int left = Rookie.TimeLeft;
        Pass(left + 3);
        Play.Until(() => Rookie.TimeLeft > left);
    }

    /// <summary>
    /// Searches the page at each use, so a repeated check reads the current tile even if the list
    /// has been rebuilt.
    /// </summary>
    TrophyTile Rookie => Game.FindDeep<TrophyTile>(tile => tile.Name == "Rookie Cup")!;

    [Fact]
    public void Manager_can_tell_who_invited_them_to_a_tournament()
    {
        var own = Manager;
        // Set inside Change and used after it, hence the placeholder.
        Cup cup = null!;
        Change(() =>
        {
            World.Pyramid.TakeIn(World.Clubs[own.ClubId]);
            // Read after the club has been taken in, because the inviter is sought in the league
            // that the club belongs to from then on.
            var league = World.Leagues[World.Clubs[own.ClubId].LeagueId];
            var inviter = World.ManagerOf(league.Table.First(standing => standing.ClubId != own.ClubId).ClubId);
            foreach (var manager in new[] { own, inviter })
                (World.Managers.Change(manager).Reputation, manager.Glintcoins, manager.IsComputer) = (Reputations.PointsOf(6), 10, false);
            cup = World.CupRounds.Open(World.MatchKinds.Find<Tournaments>());
            // The inviter enters before the own manager, which makes theirs the first entry. The
            // line that taps the inviter's name relies on this.
            World.CupRounds.Enter(cup, inviter);
            World.TournamentInvitations.Ask(inviter, own);
        });
        Go(new ToTournaments());
        Play.See("asks you to come into the Rookie Cup");
        Go(new ToRewardedTournaments(cup.Id));
        Play.Tap("Join");
        Play.Until(() => Game.FindDeep<TournamentDetailsView>() is { Shown: true });
        Play.Tap(Game.FindDeep<TournamentDetailsView>()!.JoinButton);
        Play.See("There's still some time to our first match!");
        Play.Press(Key.Escape);
        Play.Tap("About");
        Play.Tap("Who invited you?");
        // Entry 0 is the inviter's, as the own manager joined later.
        Play.Tap(World.ManagerOf(World.EntriesIn[cup.Id][0].ClubId).Name);
        Play.Tap("Confirm");
        Play.See("Thank you! We have passed it on.");
        Play.DontSee("Who invited you?");
        // Arrives while the page is open, so the label of the chat has to change to "1 new" by
        // itself.
        Change(() => World.Chats.Write(cup.ChatBox, World.Managers[1], "Who is afraid of the draw?"));
        Play.Tap("Chat · 1 new");
        Play.See("Who is afraid of the draw?");
    }

    [Fact]
    public void Tournament_of_a_friend_is_offered_until_its_draw()
    {
        // The first tournament can be joined and is drawn in nine seconds. The second one has been
        // entered, which gives the "See the cup" button.
        var list = new TournamentListPage
        {
            TournamentCards =
            [
                new()
                {
                    TournamentTitle = "Rising Cup", TimeLeft = 9, CustomMessage = "Bob is in it", ShowRegistrationButton = true, TournamentOpenToUser = true,
                },
                new() { TournamentTitle = "Rookie Cup", IsUserAlreadyRegistered = true },
            ],
        };
        // Pairs the requests that the page makes with the answers they get, so no world is needed.
        var page = new RealPage(new ToTournaments(), (ApiHelper.GetTournamentListData(), list), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetSpecialTournamentLeaderboardData(""), new SpecialTournamentAllLeaderboardData()));
        var play = new Play(page);
        play.See("See the cup");
        // The text is put together from the title and the message of the first card.
        play.Tap("Rising Cup: Bob is in it");
        play.Until(() => page.Game.FindDeep<TournamentDetailsView>() is { Shown: true });
        // Nothing is pressed here: the popup has to close by itself when the countdown runs out.
        play.Until(() => page.Game.FindDeep<TournamentDetailsView>() == null);
    }

    [Fact]
    public void Champions_list_keeps_its_scroll_position_when_the_page_updates()
    {
        // Twelve clubs, from "Club 0" to "Club 11", make the list long enough to scroll.
        var best = Enumerable.Range(0, 12).Select(place => new SplTourneyLeaderboardData { Position = place, Team = new() { Name = $"Club {place}" } });
        var page = new RealPage(new ToTournaments(), (ApiHelper.GetTournamentListData(), new TournamentListPage()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetSpecialTournamentLeaderboardData(""), new SpecialTournamentAllLeaderboardData { Leaderboard1 = [.. best] }));
        var play = new Play(page);
        play.Tap("Champions");
        play.See("Club 4");
        // Moves the list to its end, where "Club 11" is.
        page.Game.FindDeep<RankingPanel>()!.FindDeep<Scroll>()!.Position = 1;
        play.See("Club 11");
        // An empty message in the manager's room makes the page update. The pause after it gives a
        // lost scroll position time to show.
        page.Game.Server.Hear(Rooms.OfManager(page.Game.Manager.UserId), new());
        play.Wait(1);
        play.See("Club 11");
    }

    [Fact]
    public void Joining_a_full_tournament_fails_and_leads_to_the_next_one()
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 10);
        });
        Go(new ToTournaments());
        Play.See("150K for the winner");
        Open("Rookie Cup");
        // Marked as full after the popup was opened, so the popup still offers a place that has
        // gone.
        Change(() => World.Cups.Change(World.CupRounds.Open(World.MatchKinds.Find<Tournaments>())).IsFull = true);
        Turn(TimeSpan.FromSeconds(1));
        Play.Tap("Join", wanted: "All places are taken.");
        // Wait for the popup to close by itself, or Open would mistake it for that of the next
        // tournament.
        Play.Until(() => Game.FindDeep<TournamentDetailsView>() == null);
        Open("Rookie Cup");
        Play.Tap("Join", wanted: "There's still some time to our first match!");
    }

    [Fact]
    public void Tournament_matches_page_updates_the_score_of_a_live_match()
    {
        var match = new Match { Id = 7, Status = MatchStatus.Live, HomeTeamId = 1, HomeTeamName = "York", AwayTeamId = 2, AwayTeamName = "Bath" };
        var page = new RealPage(
            new ToRewardedTournaments(), (ApiHelper.RewardedTournamentOverview(0), new RewardedTournamentOverviewData()),
            (ApiHelper.RewardedTournamentMatches(0), new RewardedTournamentFixturesData { KnockoutMatches = [match] }),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var play = new Play(page);
        play.Tap("Matches");
        play.See("York");
        // The message carries nothing but the home team's score, and the page has to apply it to
        // match 7 in its list.
        page.Game.Server.Hear(Rooms.OfMatch(match.Id), new() { HomeTeamPerformance = "55/1" });
        play.See("55/1");
    }

    [Fact]
    public void Last_eight_view_closes_when_the_next_cup_begins()
    {
        bool isOn = true;
        var page = new RealPage(
            new ToRewardedTournaments(ShowLastEight: true),
            new CannedAnswer(ApiHelper.RewardedTournamentOverview(0).Path, _ => new RewardedTournamentOverviewData { ShowFinalsTab = isOn }),
            (ApiHelper.RewardedTournamentFinals(0), SampleCups.LastEight()), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var play = new Play(page);
        play.See("Winner");
        isOn = false;
        // Makes the page ask again. It now learns that the view is off, and falls back to the one
        // with the rules.
        page.Game.Server.Hear(Rooms.OfManager(page.Game.Manager.UserId), new());
        play.See("Rules");
    }

    /// <summary>
    /// Opens a tournament's popup from the list. The list must be loaded, since the tile is looked
    /// up once, without waiting.
    /// </summary>
    void Open(string tournament)
    {
        var tile = Game.FindDeep<TrophyTile>(tile => tile.Name == tournament)!;
        tile.Reveal();
        Play.Wait(.5);
        Play.Tap(tile);
        Play.Until(() => Game.FindDeep<TournamentDetailsView>() is { Shown: true });
    }
}
