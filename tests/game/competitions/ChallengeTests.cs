/*
 * Plays through challenges the way a manager would, tapping and reading the screen through Play,
 * and then compares what is shown with the records in World. A typical test calls JoinLeague,
 * picks an opponent with Willing, opens a page with Go and waits for texts or for states of the
 * ChallengeView. Steps that the screen doesn't offer, such as paying Glintcoins or letting a rival
 * ask, go straight into World through Change, and Turn or Pass move its time on. Tests that build
 * their own play from a RealPage get canned answers instead and leave World alone. FirstTime and
 * Results look up their control afresh at each use, so they can be awaited while forms open,
 * refresh and close.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests challenging other clubs, from the league's table or the pool to the match and its result.</summary>
public sealed class ChallengeTests : ClubTests
{
    /// <summary>Returns a club of the same league whose computer manager accepts a challenge.</summary>
    Club Willing()
    {
        // The query is lazy, but First runs it to its end before the lock is released, so the
        // table isn't read outside the gate. WhyNot gives the reason for a refusal, and an empty
        // reason means that the club would accept. First throws if no club of the table is
        // willing.
        lock (World.Gate)
            return World.Leagues[Own.LeagueId].Table.Select(standing => World.Clubs[standing.ClubId])
                .First(club => club != Own && World.ComputerRivals.WhyNot(club, new() { ChallengerId = Own.Id, ChallengedId = club.Id }) == "");
    }

    /// <summary>
    /// Follows one challenge from the form through the rival's answer to the finished match, and
    /// then looks for that match on the rival's page as well.
    /// </summary>
    [Fact]
    public void Challenge_sent_from_the_league_table_leads_to_a_match()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToLeague());
        Play.Tap(rival.Name, wanted: "Trophies");
        Play.Tap("Challenge");
        // The tapped entry is locked at the manager's present level. Tapping it must not leave the
        // list of options open, which is why the list is opened again afterwards.
        Play.Tap("Unlocks at Manager Level 6");
        Play.DontSee("Name time, pitch and stake");
        Play.Tap("Challenge", wanted: "Name time, pitch and stake");
        Play.Tap("Name time, pitch and stake");
        Play.Tap("Green");
        // Says answers at once with a bool. The form was opened for a match with named time, pitch
        // and stake, so it must not offer a blitz as well.
        Assert.False(Play.Says("Blitz"));
        Play.Tap("Send challenge");
        Play.See("Your challenge is on its way");

        // the other manager takes a while to answer, and the match begins soon afterwards
        while (!World.MatchesOf(Own.Id).Exists(match => match.Kind == Exhibitions.Kind)) Turn(TimeSpan.FromSeconds(5));
        // the game learns of the match with the response to its next request
        Play.Tap("Matches");
        Play.See("will play us");
        Play.Wait(.5);
        Play.Tap("will play us");
        Play.See("Green pitch");
        // Single also proves that the one challenge has led to exactly one match of this kind.
        var match = World.MatchesOf(Own.Id).Single(match => match.Kind == Exhibitions.Kind);
        // The pitch tapped in the form must have reached the match, and the rival being the away
        // side means that the challenger hosts it.
        Assert.Equal(("Green pitch", rival.Id), (Pitches.NameOf(match.PitchId), match.AwayId));
        // Seven minutes are enough for the announced match to begin and end. The match object
        // found above is read again afterwards, without another lookup.
        Turn(TimeSpan.FromMinutes(7));
        Assert.Equal(MatchStatus.Ended, match.Status);

        Go(new ToHome());
        Go(new ToTeam(rival.Id));
        Play.Tap("Matches");
        Play.ScrollTo(Own.Name);
        Play.Tap(Own.Name);
        Play.See("Player of the match");
    }

    /// <summary>
    /// A friendly that awaits its answer blocks further requests to the same club, but not instant
    /// matches. The test walks through both cases in one open form.
    /// </summary>
    [Fact]
    public void A_pending_friendly_request_is_shown_before_another_can_be_sent()
    {
        JoinLeague();
        var rival = Willing();
        Go(new ToTeam(rival.Id));
        Play.Tap("Challenge", wanted: "Costs nothing");
        Play.Tap("Costs nothing");
        Play.Tap("Send proposal");
        Play.See("Your challenge is on its way");
        Play.Tap("Challenge", wanted: "You and");
        Play.Tap("You and");
        // Tapping the pending entry must lead away from the list of options, so the list has to be
        // opened once more for the next step.
        Play.DontSee("Name time, pitch and stake");
        Play.Tap("Challenge", wanted: "Name time, pitch and stake");
        Play.Tap("Name time, pitch and stake");
        // The pattern doesn't match null either, so this waits for the form to appear and for its
        // button to be disabled.
        Play.Until(() => Play.Screen.FindDeep<ChallengeView>() is { Send.Enabled: false });
        Play.See("You find it in your inbox");
        // an instant match needs no request
        Play.Tap("Instant");
        Play.Until(() => Play.Screen.FindDeep<ChallengeView>()!.Send is { Enabled: true, Shown: true });
        // Both kinds need the rival's consent, so each must replace sending with the way to the
        // open request. The value of the kind serves as an index into the buttons, so the order of
        // ChallengeKind must match the order of Kinds.Children.
        foreach (var kind in new[] { ChallengeKind.Exhibition, ChallengeKind.Friendly })
        {
            Play.Tap(Play.Screen.FindDeep<ChallengeView>()!.Kinds.Children[(int)kind]);
            Play.Until(() => Play.Screen.FindDeep<ChallengeView>()!.ToRequest.Shown);
        }
        Play.Tap("To the request");
        // The request is the manager's own, so it can be taken back here instead of being
        // answered.
        Play.See("Take back");
    }

    /// <summary>
    /// The form stays open throughout, so it must notice by itself that the rival's request comes
    /// and goes.
    /// </summary>
    [Fact]
    public void Challenge_form_blocks_sending_while_the_rivals_own_request_is_open()
    {
        JoinLeague();
        var rival = Willing();
        Go(new ToTeam(rival.Id));
        Play.Screen.Guarded(() => Game.Go(new ToChallenge(rival.Id, "Challenge")));
        // Sending must be possible first, or the disabled button further down would prove nothing
        // about the request.
        Play.Until(() => Play.Screen.FindDeep<ChallengeView>() is { Send: { Enabled: true, Locked: false } });
        // The request is kept in a variable because TakeBack needs the same one that was asked.
        ClubChallenge asked = new() { Kind = Exhibitions.Kind, ChallengerId = rival.Id, ChallengedId = Own.Id, Matches = [new() { HostId = rival.Id }] };
        Change(() => World.Challenges.Ask(asked));
        Play.See("You find it in your inbox");
        // No waiting is needed here, as the hint about the inbox has already been seen.
        Assert.False(Play.Screen.FindDeep<ChallengeView>()!.Send.Enabled);
        Change(() => World.Challenges.TakeBack(asked));
        Play.Until(() => Play.Screen.FindDeep<ChallengeView>()!.Send.Enabled);
    }

    /// <summary>
    /// Compares the shown line before and after a change of the skills of the club's players,
    /// without opening the page again.
    /// </summary>
    [Fact]
    public void Shown_chance_to_win_follows_changes_of_the_team()
    {
        const int Soon = 60;
        Go(new ToChallenge(World.Clubs.First(club => club != Own).Id, "Instant"));
        Play.See("We would win about");
        string before = Chance();
        // The time is taken before the change, so the measured span includes everything from the
        // change to the new text.
        double from = Play.Screen.Time.Real;
        Change(() =>
        {
            foreach (var player in World.PlayersOf(Own)) World.Cricketers.Change(player).ScaleSkills(7);
        });
        // A different text is enough; the test doesn't check whether the chance rose or fell.
        Play.Until(() => Chance() != before);
        Assert.InRange(Play.Screen.Time.Real - from, 0, Soon);

        // Returns the whole line, not just its number, and throws if the line isn't on the screen.
        string Chance() => Reading.Of(Play.Screen).First(line => line.Text.StartsWith("We would win about")).Text;
    }

    /// <summary>
    /// The rival is named as host in the request, so the match that follows the tap must have the
    /// rival as its home side. No further form may come between the tap and the match.
    /// </summary>
    [Fact]
    public void A_computer_managers_request_is_accepted_with_one_tap()
    {
        JoinLeague();
        var rival = Willing();
        Change(() =>
        {
            World.Challenges.Ask(new()
            {
                Kind = Friendlies.Kind, ChallengerId = rival.Id, ChallengedId = Own.Id, Message = "Fancy a game?", Matches = [new() { HostId = rival.Id }],
            });
        });
        Go(new ToPendingRequests());
        Play.See("Fancy a game?");
        Play.Tap("Accept");
        Play.Until(() => World.MatchesOf(Own.Id).Exists(match => match.Kind == Friendlies.Kind && match.HomeId == rival.Id));
    }

    [Fact]
    public void Manager_in_the_pool_can_be_found_by_name_and_challenged()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToPlayNowPool());
        Play.Tap("Filter");
        Play.Tap("Apply");
        Play.See("Filters applied");
        // The notice has to disappear again before the search begins.
        Play.DontSee("Filters applied");
        var search = Game.FindDeep<PlayNowView>()!.SearchButton;
        Play.Tap(search);
        // A text that no manager in the pool matches, to get an empty result first.
        Play.Type("Q7");
        Play.Tap("Search");
        Play.See("No results found");
        Play.Tap(search);
        // One Backspace for each of the two characters of \"Q7\": the search keeps its last text,
        // which has to go before the list comes back and before the rival's name is typed.
        Play.Press(Key.Backspace);
        Play.Press(Key.Backspace);
        Play.Tap("Search");
        Play.DontSee("No results found");
        Play.Tap(search);
        Play.Type(rival.Name);
        Play.Tap("Search");
        // With a single result, the next tap on \"Challenge\" can only mean this rival.
        Play.See("One manager");
        Play.Tap("Challenge");
        Play.Tap("Send challenge");
        Play.See($"Your challenge is on its way to {rival.Name}");
    }

    [Fact]
    public void Pool_page_shows_another_manager_who_joins_the_pool()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Play.See("Others may challenge me");
        var (game, his) = StartSecondGame();
        // Relies on the second game's manager being the last human one in World.Managers, so he
        // must be looked up after StartSecondGame.
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        // His name must be missing at first, so that seeing it later proves that the open page has
        // learnt of his joining.
        Play.DontSee(bob.Name);
        _ = game.Server.Send(ApiHelper.ToggleUserPoolStatus());
        Await(() => Play.Says(bob.Name));
    }

    /// <summary>
    /// The clock is set shortly before the end of a day, the page is opened, and the day then ends
    /// while it is shown.
    /// </summary>
    [Fact]
    public void Open_pool_page_shows_the_new_members_when_a_day_begins()
    {
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(Days.EndOf(World.Calendar.Days + 1)) - 20));
        // the game takes the jump of the clock for the machine's sleep, and refreshes its page
        Play.Wait(15);
        Go(new ToPlayNowPool());
        // The page must be listening to the pool's room before the day ends, or it could miss the
        // news of the change.
        AwaitListening(Rooms.OfPlayNow());
        string? gone = null;
        // Remembers a member whose name is really on the screen, since the pool may hold more
        // names than are visible.
        Play.Until(() => (gone = Play.First(Waiting())) != null);
        // No more than 20 seconds of the day were left, so 25 are enough to get past its end.
        Pass(25);
        Await(() => !Play.Says(gone!));
        Await(() => Play.First(Waiting()) != null);

        // Reads the pool anew at each call, so after the change of day it gives the new members.
        // The names are copied to a list under the lock, as they are used after its release.
        List<string> Waiting()
        {
            lock (World.Gate) return [.. World.PlayNowPool.Members.Select(manager => manager.Name)];
        }
    }

    [Fact]
    public void Returning_to_the_pool_hides_blocked_managers_and_shows_new_wins()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Play.Until(() => Game.FindDeep<ManagerCard>() != null);
        Play.Tap(Game.FindDeep<ManagerCard>()!.Club);
        Play.Until(() => Game.Page?.Route is ToTeam);
        // The card shows no id, so the manager is found through the club of the page that the tap
        // has opened.
        var other = World.Managers[World.Clubs[((ToTeam)Game.Page!.Route).Id].ManagerId];
        Change(() => World.Blocks.Add(Manager, other));
        Play.Tap(Game.Frame!.BackButton);
        // Makes sure that the pool's page is back. Without this, the blocked manager's name could
        // be missing simply because another page is still shown.
        Play.See("Others may challenge me");
        Play.DontSee(other.Name);

        Play.Tap("Today", wanted: "Nobody has won a challenge lately");
        Go(new ToShop());
        // The win is noted while the shop is open, so the pool's page can show it only by
        // refreshing on return.
        Change(() => World.PlayNowPool.NoteWin(Manager));
        Play.Tap(Game.Frame.BackButton);
        Play.See(Manager.Name);
    }

    /// <summary>
    /// The ticket \"Match 2\" gets the crumbling pitch and then the time planned for the third
    /// match. In the request, the crumbling pitch therefore comes third, after two flat ones.
    /// </summary>
    [Fact]
    public void Each_match_of_a_series_has_its_own_pitch_and_time()
    {
        JoinLeague();
        // Willing isn't enough here, because the rival must also agree to the stakes of a series.
        var rival = World.Clubs.First(club => club != Own && World.ComputerRivals.Stakes(club, Own));
        Go(new ToSeries(rival.Id));
        Play.See("Crumbling");
        Play.Wait(1);
        Play.Tap(Game.FindDeep<Toggle>(ticket => ticket.Name == "Match 2")!);
        Play.Tap("Crumbling");
        // the third match was planned for this time, and has to make way
        string third = Game.WhenIs(World.Clock.UnixOf(World.FreeMoments.Of(Own, rival, 3)[2])).Text;
        Play.Tap(Game.FindDeep<Toggle>(moment => moment.Name == third)!);
        Play.Tap("25K");
        Play.Tap("Send request");
        Play.See($"Your request is on its way to {rival.Name}");
        var series = World.AskedBy(Own.Id).Single();
        // Matches that start at the same time would count once, so five different times show that
        // the match that had to make way got a time of its own.
        Assert.Equal((25_000, 5), (series.Bounty, series.Matches.DistinctBy(match => match.StartsAt).Count()));
        Assert.Equal(["Flat pitch", "Flat pitch", "Crumbling pitch"], series.Matches.Take(3).Select(match => Pitches.NameOf(match.PitchId)));
        Go(new ToTeam(rival.Id));
        Play.Tap("Challenge", wanted: "have a request open already");
    }

    /// <summary>
    /// The date on the page must be the first of the free moments that World computes for the same
    /// two clubs, and it must lie after the league's own StartOf(13).
    /// </summary>
    [Fact]
    public void Qualifiers_delay_a_series_and_the_challenge_page_names_its_first_date()
    {
        JoinLeague();
        Go(new ToTeam(Willing().Id));
        Play.Tap("Challenge", wanted: "Several matches, one bounty");
        Play.Tap("Several matches, one bounty");
        Play.See("The qualifiers leave no time for a series");
        // Willing is asked a second time and must name the same club as above, or the moments
        // would belong to another pairing.
        var moments = World.FreeMoments.Of(Own, Willing(), 10);
        Play.See($"at {Game.WhenIs(World.Clock.UnixOf(moments[0])).Text}.");
        Assert.True(World.Leagues[Own.LeagueId].StartOf(13) < moments[0]);
        // the next league may have a match at the start of every day
        Assert.DoesNotContain(moments, moment => moment % WorldClock.Day == 0);
    }

    /// <summary>
    /// Checks both the form for a single match and the one for a series. Sending afterwards shows
    /// that the replaced times are accepted too.
    /// </summary>
    [Fact]
    public void Start_times_that_pass_are_replaced_while_the_form_is_open()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToChallenge(rival.Id, "Challenge"));
        LetTheFirstGoBy();
        Play.Tap(FirstTime!);
        Play.Tap("Send challenge");
        Play.See($"Your challenge is on its way to {rival.Name}");

        Go(new ToSeries(rival.Id));
        LetTheFirstGoBy();
        Play.Tap("Send request");
        Play.See($"Your request is on its way to {rival.Name}");

        void LetTheFirstGoBy()
        {
            Play.Until(() => FirstTime != null);
            string first = FirstTime!.Name;
            // Time passes in 33 steps of 10, not in one jump, because the game takes a jump of the
            // clock for the machine's sleep and refreshes its page. The form has to replace its
            // times without that.
            Pass(330, step: 10);
            Play.Until(() => FirstTime!.Name != first);
        }
    }

    /// <summary>
    /// Finds the group of chips labelled \"Start\" in the open popup, and in it a chip whose name
    /// contains a colon, as a time like 18:30 does. It is null while no such form is open, so
    /// callers wait for it first.
    /// </summary>
    Toggle? FirstTime => Game.PopupCanvas.FindDeep<ChipChoice>(choice => choice.FindDeep<Label>(label => label.Text == "Start") != null)
        ?.FindDeep<Toggle>(time => time.Name.Contains(':'));

    [Fact]
    public void A_bookmarked_series_request_is_listed_among_the_bookmarks()
    {
        JoinLeague();
        var rival = Willing();
        Change(() =>
        {
            // Bookmarks are for members, so the manager becomes one for good before the request
            // card is opened.
            World.Managers.Change(Manager).MemberUntil = long.MaxValue;
            World.Challenges.Ask(new()
            {
                Kind = SeriesMatches.Kind, ChallengerId = rival.Id, ChallengedId = Own.Id, Message = "Roses",
                Matches = [.. World.FreeMoments.Of(rival, Own, 2).Select(moment => new PlannedMatch { HostId = rival.Id, StartsAt = moment, PitchId = 1 })],
            });
        });
        Go(new ToHome());
        // The game has to learn of the membership before the page of requests opens, or the card
        // might be built without its bookmark button.
        Play.Until(() => Game.Manager.IsMember);
        Go(new ToPendingRequests());
        Play.Until(() => Play.Screen.FindDeep<RequestCard>() is { BookmarkButton.Shown: true });
        Play.Screen.FindDeep<RequestCard>()!.BookmarkButton.Press();
        // Waits until World has kept the bookmark, so that the page opened next can list it.
        Play.Until(() => World.KeptBookmarksOf[Manager.Id].Count == 1);
        Go(new ToBookmarks());
        Play.DontSee("Decline");
        Play.Tap("Players", wanted: "Series");
        Play.Tap("Series", wanted: "Roses");
        Play.See($"{rival.Name} v {Own.Name}");
    }

    [Fact]
    public void Challenge_form_shows_the_price_of_each_kind_of_match()
    {
        JoinLeague();
        Go(new ToChallenge(Willing().Id, "Instant"));
        Play.See("Play now");
        Play.Wait(1);
        Play.Tap("Challenge", wanted: "No stake");
        // Takes the price from Challenges.Fee, so the test still holds when the fee changes.
        Play.See($"Costs {Challenges.Fee}");
    }

    [Fact]
    public void Only_friendlies_can_be_sent_to_clubs_of_higher_divisions()
    {
        JoinLeague();
        var rival = World.Clubs.First(club => World.Challenges.AreApart(Own, club));
        Go(new ToTeam(rival.Id));
        Play.Tap("Challenge", wanted: "VS");
        Play.See("However, you can play friendlies against them.");
        // See is content with one or more places; this makes sure that the explanation isn't shown
        // twice.
        Assert.Single(Reading.Of(Play.Screen), seen => seen.Says("However, you can play friendlies against them."));
        Play.Press(Key.Escape);
        Go(new ToChallenge(rival.Id, "Instant"));
        // the form opens with a friendly, which can be sent, and says why nothing else can
        Play.See("You are not allowed to challenge higher division teams.");
        // The route asked for \"Instant\", yet sending is possible because the form has switched
        // to a friendly. Choosing \"Instant\" by hand must disable the button, and going back to
        // \"Friendly\" must enable it again.
        Play.Until(() => Game.FindDeep<ChallengeView>()!.Send.Enabled);
        Play.See("Send proposal");
        Play.Tap("Instant");
        Play.See("You are not allowed to challenge higher division teams.");
        Play.Until(() => !Game.FindDeep<ChallengeView>()!.Send.Enabled);
        Play.Tap("Friendly");
        Play.Until(() => Game.FindDeep<ChallengeView>()!.Send.Enabled);
    }

    [Fact]
    public void Blitz_has_only_as_many_matches_as_Glintcoins_allow()
    {
        JoinLeague();
        var rival = Willing();
        // Pays the difference, so the balance is exactly 3 whatever it was before: with 10
        // Glintcoins, the payment is -7.
        Change(() => World.Bank.PayGlintcoins(Manager, 3 - Manager.Glintcoins, "Test"));
        Play.Screen.Guarded(() => Game.Open(new ToChallenge(rival.Id, "Blitz")));
        Play.Tap("Play 10");
        Play.See("Not enough Glintcoins");
        Play.Tap("Not now");
        Play.Tap("Play 1");
        Play.Until(() => World.MatchesOf(Own.Id).Exists(match => match.Kind == BlitzMatches.Kind));
        Play.Until(() => Results is { Score.Shown: true, PlayMore.Enabled: true });
        // One match has cost one Glintcoin, 3 - 1 = 2, and the refused attempt at ten matches has
        // cost nothing.
        Assert.Equal(2, Manager.Glintcoins);
        Play.Tap(Results!.FindDeep<PlayedMatchRow>()!);
        Play.See("Player of the match");
    }

    [Fact]
    public void Challenge_form_keeps_the_chosen_pitch_while_the_kind_of_match_changes()
    {
        var offer = SampleChallenges.Offer;
        // The same offer answers the requests for the different kinds of match, so a change of the
        // pitch could come only from the form itself.
        var play = new Play(new RealPage(
            new ToChallenge(2, "Challenge"), (ApiHelper.TeamExhibitionChallengeActivity(2), offer), (ApiHelper.TeamChallengeActivity(2), offer),
            (ApiHelper.RecentMatchPlayNowInstantChallenge(2), offer), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.Tap("Green");
        var challenge = play.Screen.FindDeep<ChallengeView>()!;
        foreach (var kind in new[] { ChallengeKind.Blitz, ChallengeKind.Friendly, ChallengeKind.Exhibition })
        {
            play.Tap(challenge.Kinds.Children[(int)kind]);
            // Leaves time for the answer to the new kind to arrive, as this is when the form might
            // reset the pitch.
            play.Wait(1);
        }
        Assert.Equal("Green pitch", challenge.Pitch.Name);
    }

    /// <summary>
    /// The first match is paid for and played; after that, closing the results must stop the rest
    /// of the ten.
    /// </summary>
    [Fact]
    public void Closing_a_blitz_charges_for_no_further_matches()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 20, "Test"));
        Play.Screen.Guarded(() => Game.Open(new ToChallenge(rival.Id, "Blitz")));
        Play.Tap("Play 10");
        Play.Until(() => Results is { Score.IsEmpty: false });
        // the next match would begin while the results are still fading out
        Play.Wait(.2f);
        // The balance is read just before Escape, so a match that began during the fade would show
        // up as a lower balance in the last check.
        int left = Manager.Glintcoins;
        Play.Press(Key.Escape);
        Play.Until(() => Results == null);
        Assert.Equal(left, Manager.Glintcoins);
    }

    [Fact]
    public void Revenge_form_says_that_a_blitz_wins_no_victory_kit()
    {
        // The revenge itself is requested by its own id, 1, but the instant match by the id of the
        // rival's team, which comes from the offer.
        var offer = SampleChallenges.Offer;
        var play = new Play(new RealPage(
            new ToRevenge(1), (ApiHelper.RevengeMatchData(1), offer), (ApiHelper.RecentMatchPlayNowInstantChallenge(offer.RivalTeamId), offer),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.Tap("Blitz", wanted: "Play 10");
        play.See("wins no victory kit");
        play.Tap("Instant");
        play.DontSee("wins no victory kit");
    }

    [Fact]
    public void Returning_from_the_shop_reopens_the_challenge_form()
    {
        JoinLeague();
        var rival = Willing();
        // Takes away the whole balance, so that trying to send leads to the offer to visit the
        // shop.
        Change(() => World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Test"));
        Go(new ToChallenge(rival.Id, "Instant"));
        Play.Wait(1);
        Play.Tap(Game.FindDeep<ChallengeView>()!.Send);
        Play.Tap("To the shop");
        Play.See("Get more");
        Play.Press(Stage.Key.Escape);
        // The form must come back with the kind chosen before, not just with its default.
        Play.Until(() => Game.FindDeep<ChallengeView>() is { Shown: true, Kind: ChallengeKind.Instant });
    }

    [Fact]
    public void Blitz_keeps_its_results_and_stops_when_the_players_are_tired()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 40, "Test"));
        Play.Screen.Guarded(() => Game.Open(new ToChallenge(rival.Id, "Blitz")));
        Play.Tap("Play 1");
        Play.Until(() => Results is { PlayOne.Enabled: true });
        Play.DontSee("had enough for now");
        Play.Press(Stage.Key.Escape);
        Play.Until(() => Results == null);
        // One match of the ten has been played already, so the button now offers the remaining
        // nine.
        Play.Tap("Play 9");
        Play.Until(() => Game.Audio.Sound.Music.Volume == 0);
        // The tip on the disabled button gives the reason why no more can be played. It marks the
        // end of the blitz, which the players' tiredness may bring before the ninth match.
        Play.Until(() => Results is { PlayOne.Tip: not null });
        Play.See("had enough for now");
        Assert.False(Results!.Score.IsEmpty);

        Play.Press(Stage.Key.Escape);
        Play.Until(() => Results == null);
        // the challenge form below is disabled too
        var send = Game.FindDeep<ChallengeView>()!.Send;
        Play.Until(() => !send.Enabled);
        Play.See("had enough for now");
        Play.Screen.Guarded(() => Game.Open(new ToBlitz(rival.Id, rival.Name, "", 1, QuickMatches.BlitzFee)));
        // The blitz must be seen to open before its closing is awaited, because Results is also
        // null before it opens. With tired players, it closes by itself.
        Play.Until(() => Results != null);
        Play.Until(() => Results == null);
        Play.Until(() => Game.Audio.Sound.Music.Volume > 0);
    }

    [Fact]
    public void Team_page_shows_blitz_matches_after_the_blitz_is_closed()
    {
        JoinLeague();
        var rival = Willing();
        Change(() => World.Bank.PayGlintcoins(Manager, 40, "Test"));
        Go(new ToTeam(rival.Id));
        Play.Screen.Guarded(() => Game.Open(new ToChallenge(rival.Id, "Blitz")));
        Play.Tap("Play 1");
        Play.Until(() => Results is { PlayOne.Enabled: true });
        Play.Press(Stage.Key.Escape);
        Play.Until(() => Results == null);
        // The first Escape closed the results, and this one closes the challenge form, which
        // uncovers the team page opened at the start.
        Play.Press(Stage.Key.Escape);
        var match = World.MatchesOf(Own.Id).Single(match => match.Kind == BlitzMatches.Kind);
        // The manager's club may be on either side of a blitz match, so its runs are taken from
        // the side whose id matches.
        Play.See($"{(match.HomeId == Own.Id ? match.Home : match.Away).Runs}");
    }

    /// <summary>
    /// Gives null when no results are open, which is how the tests recognise that a blitz has been
    /// closed.
    /// </summary>
    BlitzResultsView? Results => Play.Screen.All().OfType<BlitzResultsView>().LastOrDefault();
}
