/*
 * Plays the tournament pages as a manager would and checks what they show, from the first offer
 * through entry, draw and rounds to the prizes. A test prepares the world directly with
 * ChangeWorld, opens a page with Go, then taps and reads texts through Driver. UnlockTournaments
 * has to run before EnterCup or Invite, because it gives the club its league and the manager the
 * Glintcoins for the fee. Draws and rounds come about when a test advances the world's time. Pages
 * follow the world with some delay, so the tests wait for a text or a view before they act on it.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests tournaments, which are short cups for eight clubs. They are drawn once in a day of the game's world, and have
/// a round on each of the next three days.
/// </summary>
public sealed class TournamentPageTests : ClubTests
{
    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    // the two tournaments with the lowest fees
    static readonly TournamentTier rookieCup = TournamentTier.All[0];
    static readonly TournamentTier risingCup = TournamentTier.All[1];

    /// <summary>
    /// Looks the tile up anew on each call. The result is null while the page has no such tile, in
    /// spite of the "!", so waits test it with a pattern such as "is { IsVisible: true }" instead
    /// of reading a property.
    /// </summary>
    TrophyTile FindTile(string tournament) => Game.FindDeep<TrophyTile>(tile => tile.Name == tournament)!;

    /// <summary>Gives the club a league, and the manager the level at which tournaments are unlocked.</summary>
    void UnlockTournaments(int glintcoins)
    {
        UnlockFeature(Feature.Tournaments);
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Glintcoins = glintcoins;
        });
    }

    /// <summary>The tournament of a tier that accepts entries.</summary>
    Cup FindNextCup(TournamentTier tier) =>
        World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>(), level: Array.IndexOf(TournamentTier.All, tier));

    /// <summary>
    /// Enters the manager's club without using the page. The fee is taken as usual, so the manager
    /// needs at least that many Glintcoins beforehand. The cup is looked up before the entry, so
    /// the caller gets the very cup that was entered.
    /// </summary>
    Cup EnterCup(TournamentTier tier)
    {
        var cup = FindNextCup(tier);
        ChangeWorld(() => World.CupRounds.Enter(cup, Manager));
        return cup;
    }

    /// <summary>Opens a tournament's popup on the page that lists all tournaments.</summary>
    void OpenDetails(string tournament)
    {
        var tile = FindTile(tournament);
        // A tile further down the list has to be scrolled to and come to rest first, or the tap
        // could miss it.
        tile.ScrollIntoView();
        Driver.Settle();
        Driver.Tap(tile);
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() is { IsVisible: true });
    }

    [Fact]
    public void Tournaments_page_shows_the_prize_and_the_fee_of_the_next_tournament()
    {
        // The fee must be shown even to a manager who has nothing to pay it with.
        UnlockTournaments(glintcoins: 0);

        Go(new ToTournaments());

        Driver.See($"{Format.Money(rookieCup.Prize)} for the winner");
        // The button holds its cost as a currency and a text, so the fee is turned into a string
        // for the comparison.
        Assert.Equal((Currency.Glintcoins, $"{rookieCup.Fee}"), Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
    }

    [Fact]
    public void Tournament_can_only_be_entered_with_enough_Glintcoins()
    {
        // One Glintcoin less than the fee, which is where the 1 in the message below comes from.
        UnlockTournaments(glintcoins: risingCup.Fee - 1);
        Go(new ToTournaments());
        // Waits for the list to load, since OpenDetails needs the tile to exist at once.
        Driver.See("150K for the winner");

        OpenDetails("Rising Cup");
        Driver.Tap("Join");

        Driver.See("You need 1 more Glintcoin to enter this tournament!");
    }

    [Fact]
    public void Joining_a_tournament_enters_the_managers_club()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        Go(new ToTournaments());
        Driver.See("150K for the winner");

        OpenDetails("Rookie Cup");
        Driver.Tap("Join");
        Driver.See("There's still some time until our first match!");
        // Closes the message about the first match, so that the tournament's own page can be read.
        Driver.Press(Key.Escape);

        Driver.See("You're in!");
        // Checks the world as well as the page: the club has exactly one entry.
        Assert.Single(World.EntriesOf[OwnClub.Id]);
    }

    [Fact]
    public void Manager_is_told_their_first_opponent_when_a_tournament_is_drawn()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        Go(new ToTournaments());
        Driver.See("View cup");

        // The draw takes place while the list is open, so the news has to reach a page that was
        // loaded before it.
        AdvanceToDraw(cup);

        Driver.See("We start the Rookie Cup against");
    }

    [Fact]
    public void Tournament_that_has_been_drawn_is_listed_with_its_next_round_instead_of_its_fee()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        // The cup is drawn before the page opens, so this covers how the list is first loaded, not
        // how it is updated.
        AdvanceToDraw(EnterCup(rookieCup));

        Go(new ToTournaments());

        Driver.See("Quarter-final");
        Assert.Null(Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
    }

    /// <summary>Makes the club much stronger than all others, so that it wins.</summary>
    void MakeClubUnbeatable() =>
        ChangeWorld(() =>
        {
            // Applies to the whole squad. Call it before the first round is played, since it has
            // no effect on matches that are already over.
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 7);
        });

    [Fact]
    public void Page_of_a_finished_tournament_congratulates_the_winner_and_leads_to_more_cups()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        MakeClubUnbeatable();
        AdvanceToDraw(cup);
        // Passes one day at a time. With eight clubs there are three rounds, the quarter-finals,
        // semi-finals and final, so about three passes are enough.
        while (!cup.IsOver)
            AdvanceWorld(day);

        Go(new ToTournament(cup.Id));

        Driver.See("The cup is yours!");
        Driver.See("More cups");
    }

    /// <summary>Opens a tournament that the club has entered, from the list of all tournaments.</summary>
    void OpenEnteredTournament()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        Go(new ToTournaments());
        // Shows that the list knows of the entry before the test moves on to the cup's page.
        Driver.See("View cup");
        Go(new ToTournament(cup.Id));
        Driver.See("You're in!");
    }

    [Fact]
    public void Escape_leads_from_a_tournament_back_to_the_list_of_all_tournaments()
    {
        OpenEnteredTournament();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page?.Route is ToTournaments);
        Driver.ScrollTo("T20 pool"); // further down in the list
    }

    [Fact]
    public void Escape_closes_the_list_of_players_before_it_leaves_the_tournament()
    {
        OpenEnteredTournament();
        // Opens the list of players on top of the tournament, which gives the first Escape
        // something to close.
        Driver.Tap("My team");

        Driver.Press(Key.Escape);
        // Without this pause the route could be checked before the key press has had its effect,
        // and the test would pass even if Escape left the page.
        Driver.Settle();
        Assert.IsType<ToTournament>(Game.Page?.Route);

        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route is ToTournaments);
    }

    [Fact]
    public void Manager_can_invite_others_to_a_tournament()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        Go(new ToTournament(cup.Id));

        Driver.Tap("About");
        Driver.Tap("Invite managers");
        Driver.Tap("Invite");

        Driver.See("Invited");
    }

    [Fact]
    public void Invitations_to_a_tournament_end_with_its_draw()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        Go(new ToTournament(cup.Id));
        Driver.Tap("Invite");
        // Proves that the invitations are on the page before the draw. Otherwise the final check
        // would also pass if they had never appeared.
        Driver.See("Invite managers");

        AdvanceToDraw(cup);

        Driver.DontSee("Invite managers");
    }

    [Fact]
    public void Refund_for_leaving_a_tournament_can_pay_for_another_one()
    {
        UnlockTournaments(glintcoins: risingCup.Fee);
        EnterCup(risingCup);
        // The fee has used up the whole balance, so the Rookie Cup can be paid for with the refund
        // alone.
        Assert.Equal(0, Manager.Glintcoins);
        Go(new ToTournaments());
        Driver.See("View cup"); // the button for the Rising Cup

        OpenDetails("Rookie Cup");
        Driver.See($"We'd leave the Rising Cup for it, and get {risingCup.Fee} Glintcoins back");
        Driver.Tap("Join");
        // Joining another tournament asks for confirmation first, because it gives up the place in
        // the Rising Cup.
        Driver.Tap("Leave it");

        Driver.See("You're in!");
    }

    /// <summary>Tells the manager that they came second in a cup, and won two coach cards.</summary>
    void AddNewsOfSecondPlace(Cup cup) =>
        ChangeWorld(() =>
        {
            // Select is lazy: the cards, one of level 3 and one of level 4, are drawn when the
            // list below is built. That is still inside ChangeWorld, and happens once.
            var coachCards = new[] { 3, 4 }.Select(level => World.CoachCards.Draw(Manager, level).CreateKitCard());
            World.CupNews.NotifyOfEnd(
                cup,
                World.CupRounds.EntryOf(cup, OwnClub)!,
                OwnClub,
                place: 2,
                money: 0,
                reputation: 0,
                new() { CoachCards = [.. coachCards] }
            );
        });

    [Fact]
    public void Prizes_of_a_tournament_are_revealed_before_its_page_opens()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        // The entry has to exist before the news is written, since the news refers to the club's
        // entry in the cup. EnterCup runs first because it is the argument.
        AddNewsOfSecondPlace(EnterCup(rookieCup));
        Go(new ToHome());

        Driver.See("We came second in the Rookie");
        Driver.Tap("Collect");
        RevealPrizes();

        Driver.WaitUntil(() => Game.Page?.Route is ToTournament);
    }

    /// <summary>Reveals one card after another, each with a key press.</summary>
    void RevealPrizes()
    {
        // Without this wait, the loop could find no view yet and end before a card was shown.
        Driver.WaitUntil(() => Game.FindDeep<KitOpeningView>() != null);
        while (Game.FindDeep<KitOpeningView>() != null)
        {
            // The number of presses isn't fixed. The loop goes on until the view has gone, and
            // lets the page settle after a press so that the next one isn't lost.
            Driver.Press(Key.Enter);
            Driver.Settle();
        }
    }

    /// <summary>
    /// Unlocks a cup for clubs that are in a league, and removes all news, which would cover its page.
    /// </summary>
    void UnlockChallengerCup()
    {
        UnlockFeature(Feature.ChallengerCup);
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            // Goes through a copy, because removing from the queue while enumerating it would
            // fail.
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });
    }

    [Fact]
    public void Tournaments_page_shows_a_tile_again_after_its_cup_was_visited()
    {
        UnlockChallengerCup();
        Go(new ToTournaments());
        Driver.WaitUntil(() => FindTile("Challenger Cup") is { IsVisible: true });
        var tile = FindTile("Challenger Cup");
        tile.ScrollIntoView();
        Driver.Settle();

        Driver.Tap(tile);
        // Waits for this same tile to disappear, which proves that the list was left. Otherwise
        // the last wait could be met by the tile that was there from the start.
        Driver.WaitUntil(() => !tile.IsVisible);
        Driver.Press(Key.Escape); // leads back from the page of the cup

        // Looks the tile up again, so it doesn't matter whether the list shows the old tile or a
        // new one.
        Driver.WaitUntil(() => FindTile("Challenger Cup") is { IsVisible: true });
    }

    /// <summary>A club that has won the maximal prize money of a season can't enter any more tournaments.</summary>
    [Fact]
    public void Countdown_to_the_next_draw_begins_again_even_if_the_club_cannot_enter_a_tournament()
    {
        UnlockTournaments(glintcoins: 0);
        WinMaximalPrizeMoney();
        AdvanceToTimeBeforeDraw(seconds: 10);
        Go(new ToTournaments());
        Driver.ScrollTo("the limit for a season"); // the reason why the club can't enter
        // A range, because some of the ten seconds may have gone by while the page opened and
        // scrolled.
        Assert.InRange(FindTile("Rookie Cup").TimeLeft, 1, 10);

        // Goes about five seconds past the draw. The old countdown can't rise above 10 again, so a
        // larger value must belong to the next tournament.
        AdvanceTime(seconds: 15);

        Driver.WaitUntil(() => FindTile("Rookie Cup").TimeLeft > 10);
    }

    /// <summary>
    /// The kind of money matters: it is booked as tournament winnings, which count towards the
    /// season's limit.
    /// </summary>
    void WinMaximalPrizeMoney() =>
        ChangeWorld(() => World.Bank.Pay(OwnClub, 500_000, MoneyKind.Tournaments, "Won before"));

    /// <summary>
    /// Moves the world to the given number of seconds before the next Rookie Cup draw. If the draw
    /// is 300 seconds away and seconds is 10, the world advances by 290. The draw must be at least
    /// that far off, or the time span would be negative.
    /// </summary>
    void AdvanceToTimeBeforeDraw(int seconds) =>
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(FindNextCup(rookieCup).DrawnAt) - seconds));

    /// <summary>Makes another manager, who isn't a computer, enter a cup and invite the game's own manager.</summary>
    Manager Invite(Manager ownManager, Cup cup)
    {
        // Takes the first club in the own club's league table that isn't the own club, so the club
        // must be in a league already.
        var rival = World.Leagues[OwnClub.LeagueId].Table.First(standing => standing.ClubId != OwnClub.Id);
        var inviter = World.ManagerOf(rival.ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(inviter).IsComputer = false;
            // The same reputation puts the inviter on the level at which tournaments are unlocked,
            // and the Glintcoins cover the fee of a Rookie Cup. Pass a cup of that tier.
            inviter.Reputation = ownManager.Reputation;
            inviter.Glintcoins = rookieCup.Fee;
            World.CupRounds.Enter(cup, inviter);
            // The invitation is given no cup, so the inviter's entry has to come first.
            World.TournamentInvitations.Invite(inviter, ownManager);
        });
        return inviter;
    }

    [Fact]
    public void Tournaments_page_shows_an_invitation()
    {
        UnlockTournaments(glintcoins: 0);
        // The own manager has no Glintcoins here: an invitation is shown whether or not they can
        // pay.
        Invite(Manager, FindNextCup(rookieCup));

        Go(new ToTournaments());

        Driver.See("has invited you to join the Rookie Cup");
    }

    [Fact]
    public void Invited_manager_can_join_on_the_tournaments_page()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = FindNextCup(rookieCup);
        Invite(Manager, cup);
        Go(new ToTournament(cup.Id));

        Driver.Tap("Join");
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() is { IsVisible: true });
        // Taps the button object rather than the text, since the page behind the popup has a
        // "Join" of its own.
        Driver.Tap(Game.FindDeep<TournamentDetailsView>()!.JoinButton);

        Driver.See("You're in!");
    }

    [Fact]
    public void Manager_can_tell_who_invited_them_to_a_tournament()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = FindNextCup(rookieCup);
        var ownManager = Manager;
        var inviter = Invite(ownManager, cup);
        // Enters after the invitation was sent, so that the page has someone to ask about.
        ChangeWorld(() => World.CupRounds.Enter(cup, ownManager));
        Go(new ToTournament(cup.Id));

        Driver.Tap("About");
        Driver.Tap("Who invited you?");
        Driver.Tap(inviter.Name);
        Driver.Tap("Confirm");

        Driver.See("Thank you! We've passed it on.");
        Driver.DontSee("Who invited you?");
    }

    [Fact]
    public void Tournament_page_counts_new_chat_messages()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        var cup = EnterCup(rookieCup);
        Go(new ToTournament(cup.Id));
        Driver.Tap("About");
        var otherManager = World.Managers.First(manager => manager.IsComputer);

        // Written while the page is open on another tab, so the count has to appear without a
        // reload.
        ChangeWorld(() => World.Chats.Write(cup.ChatBox, otherManager, "Who is afraid of the draw?"));

        Driver.Tap("Chat · 1 new");
        Driver.See("Who is afraid of the draw?");
    }

    /// <summary>Lets others take the last places while the manager reads about the tournament.</summary>
    void TryToJoinFullTournament()
    {
        UnlockTournaments(glintcoins: rookieCup.Fee);
        Go(new ToTournaments());
        Driver.See("150K for the winner");
        OpenDetails("Rookie Cup");
        // The popup is open already and still offers the place. The cup is looked up before it is
        // marked as full, so it is the one that the popup shows.
        ChangeWorld(() => World.Cups.Edit(FindNextCup(rookieCup)).IsFull = true);
        AdvanceWorld(TimeSpan.FromSeconds(1));
        Driver.Tap("Join", until: "All places are taken.");
    }

    [Fact]
    public void Joining_a_full_tournament_costs_nothing()
    {
        TryToJoinFullTournament();

        // The manager began with exactly the fee, so an equal balance means that nothing was
        // taken.
        Assert.Equal(rookieCup.Fee, Manager.Glintcoins);
        Assert.Empty(World.EntriesOf[OwnClub.Id]);
    }

    /// <summary>When a tournament is full, another one of the same kind opens.</summary>
    [Fact]
    public void Next_tournament_can_be_joined_after_the_first_turned_out_to_be_full()
    {
        TryToJoinFullTournament();
        // The old popup must be gone first. Otherwise OpenDetails would take it for the new one,
        // and Join would fail again.
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() == null);

        OpenDetails("Rookie Cup");

        Driver.Tap("Join", until: "There's still some time until our first match!");
    }
}
