using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests challenging other clubs, from the league's table or the pool to the match and its result.</summary>
public sealed class ChallengePageTests : ClubTests
{
    /// <summary>The form in which the manager sets up a match. Null if it is closed.</summary>
    ChallengeView? ChallengeForm => Game.FindDeep<ChallengeView>();

    BlitzResultsView? BlitzResults => Driver.Screen.DescendantsAndSelf().OfType<BlitzResultsView>().LastOrDefault();

    /// <summary>Returns a club in the same league whose computer manager accepts a challenge.</summary>
    Club FindWillingClub() =>
        ReadWorld(() =>
            World
                .Leagues[OwnClub.LeagueId]
                .Table.Select(standing => World.Clubs[standing.ClubId])
                .First(club =>
                    club != OwnClub
                    && World.ComputerRivals.WhyNotAccept(
                        club,
                        new() { ChallengerId = OwnClub.Id, ChallengedId = club.Id }
                    ) == ""
                )
        );

    /// <summary>Returns a club that plays in so high a division that it can only be asked for friendlies.</summary>
    Club FindHigherClub() => World.Clubs.First(club => World.Challenges.CanOnlyPlayFriendlies(OwnClub, club));

    const string RequestMessage = "Fancy a game?";

    /// <summary>Asks another manager for one match, or for a series if there are several start times.</summary>
    /// <param name="startTimes">In world time. Without any, the match begins when the request is accepted.</param>
    ClubChallenge SendRequest(Club challenger, Club challenged, string kind, params List<long> startTimes)
    {
        List<PlannedMatch> matches = startTimes.ConvertAll(time => new PlannedMatch
        {
            HostId = challenger.Id,
            StartsAt = time,
            PitchId = Pitches.Green,
        });
        var request = new ClubChallenge
        {
            Kind = kind,
            ChallengerId = challenger.Id,
            ChallengedId = challenged.Id,
            Message = RequestMessage,
            Matches = matches.Count > 0 ? matches : [new() { HostId = challenger.Id, PitchId = Pitches.Green }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(request));
        return request;
    }

    void OpenBlitzForm(Club rival) =>
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));

    void CloseBlitzResults()
    {
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => BlitzResults == null);
    }

    [Fact]
    public void Club_can_be_challenged_from_the_league_table()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();
        Go(new ToLeague());

        Driver.Tap(rival.Name, until: "Trophies");
        Driver.Tap("Challenge", until: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.Tap("Green");
        Driver.Tap("Send challenge");
        Driver.See("Your challenge is on its way");

        var request = Assert.Single(World.SentChallengesOf(OwnClub.Id));
        Assert.Equal(rival.Id, request.ChallengedId);
        Assert.Equal(Pitches.Green, Assert.Single(request.Matches).PitchId);
    }

    [Fact]
    public void News_of_an_accepted_challenge_leads_to_the_match()
    {
        JoinLeague();
        var request = SendRequest(OwnClub, FindWillingClub(), Exhibitions.Kind);
        // by then, the other manager has accepted
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(request.AnswerAt) + 1));

        // the game learns of the answer from the response to its next request
        Driver.Tap("Matches");
        Driver.See("will play us");
        Driver.Settle();
        Driver.Tap("will play us");

        Driver.See("Green pitch"); // the match's page shows the pitch that the request has proposed
    }

    [Fact]
    public void Result_of_a_challenge_can_be_opened_from_the_page_of_the_other_club()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Challenges.Arrange(Exhibitions.Kind, OwnClub, rival, new()));
        // the match begins within a minute, and lasts five
        AdvanceWorld(TimeSpan.FromMinutes(7));

        Go(new ToTeam(rival.Id));
        Driver.Tap("Matches");
        Driver.ScrollTo(OwnClub.Name);
        Driver.Tap(OwnClub.Name);

        Driver.See("Player of the match");
    }

    [Fact]
    public void Challenge_menu_locks_the_blitz_for_new_managers()
    {
        JoinLeague();
        Go(new ToTeam(FindWillingClub().Id));
        Driver.Tap("Challenge", until: "Set time, pitch and stake");

        // pressing a locked option only closes the menu
        Driver.Tap($"Unlocks at manager level {BlitzData.UnlockLevel}");

        Driver.DontSee("Set time, pitch and stake");
        Assert.Null(ChallengeForm);
    }

    [Fact]
    public void Challenge_form_has_no_blitz_for_new_managers()
    {
        JoinLeague();

        Go(new ToChallenge(FindWillingClub().Id, "Challenge"));

        Driver.See("Send challenge");
        Driver.See("Instant");
        Assert.False(Driver.Shows("Blitz"));
    }

    [Fact]
    public void Friendly_can_be_proposed_from_the_challenge_menu()
    {
        JoinLeague();
        Go(new ToTeam(FindWillingClub().Id));

        Driver.Tap("Challenge", until: "Costs nothing");
        Driver.Tap("Costs nothing");
        Driver.Tap("Send proposal");

        Driver.See("Your challenge is on its way");
    }

    /// <summary>Only one request at a time can be open between two managers.</summary>
    [Fact]
    public void Challenge_menu_locks_friendlies_while_a_request_is_open()
    {
        JoinLeague();
        var rival = FindWillingClub();
        SendRequest(OwnClub, rival, Friendlies.Kind);
        Go(new ToTeam(rival.Id));

        Driver.Tap("Challenge", until: $"You and {rival.Name} already have an open request");
        // pressing a locked option only closes the menu
        Driver.Tap($"You and {rival.Name} already have an open request");

        Driver.DontSee("Set time, pitch and stake");
        Assert.Null(ChallengeForm);
    }

    /// <summary>A manager can't send a club another request while one, here for a friendly, is still open.</summary>
    [Fact]
    public void Challenge_form_leads_to_the_open_request_instead_of_sending_another()
    {
        JoinLeague();
        var rival = FindWillingClub();
        SendRequest(OwnClub, rival, Friendlies.Kind);

        Go(new ToChallenge(rival.Id, "Challenge"));
        Driver.See("It's in your inbox");
        Assert.False(ChallengeForm!.SendButton.Enabled);
        Driver.Tap("Friendly"); // the part of the form for friendlies
        Driver.Tap("View request");

        Driver.See("Withdraw");
    }

    /// <summary>An instant match needs no request to the other manager.</summary>
    [Fact]
    public void Instant_match_can_be_started_while_a_request_is_open()
    {
        JoinLeague();
        var rival = FindWillingClub();
        SendRequest(OwnClub, rival, Friendlies.Kind);
        Go(new ToChallenge(rival.Id, "Challenge"));
        Driver.WaitUntil(() => ChallengeForm is { SendButton.Enabled: false });

        Driver.Tap("Instant");

        Driver.WaitUntil(() => ChallengeForm!.SendButton is { Enabled: true, IsVisible: true });
    }

    [Fact]
    public void Open_challenge_form_is_blocked_while_the_rivals_own_request_is_open()
    {
        JoinLeague();
        var rival = FindWillingClub();
        Go(new ToChallenge(rival.Id, "Challenge"));
        Driver.WaitUntil(() => ChallengeForm is { SendButton: { Enabled: true, Locked: false } });

        var rivalsRequest = SendRequest(rival, OwnClub, Exhibitions.Kind);
        Driver.See("It's in your inbox");
        Assert.False(ChallengeForm!.SendButton.Enabled);

        ChangeWorld(() => World.Challenges.RemoveRequest(rivalsRequest));
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
    }

    /// <summary>The form requests the chance again at least once a minute.</summary>
    [Fact]
    public void Open_challenge_form_shows_the_new_chance_to_win_when_the_team_improves()
    {
        var rival = World.Clubs.First(club => club != OwnClub);
        Go(new ToChallenge(rival.Id, "Instant"));
        Driver.See("We'd win about");
        string chanceBefore = ReadChanceToWin();
        double improvedAt = Driver.Screen.Time.Real;

        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 7);
        });
        Driver.WaitUntil(() => ReadChanceToWin() != chanceBefore);

        double secondsTaken = Driver.Screen.Time.Real - improvedAt;
        Assert.InRange(secondsTaken, 0, 60);
    }

    string ReadChanceToWin() =>
        ScreenText.ReadAll(Driver.Screen).First(line => line.Text.StartsWith("We'd win about")).Text;

    [Fact]
    public void Accepting_a_computer_managers_request_arranges_the_match()
    {
        JoinLeague();
        var rival = FindWillingClub();
        SendRequest(rival, OwnClub, Friendlies.Kind);

        Go(new ToPendingRequests());
        Driver.See("Fancy a game?");
        Driver.Tap("Accept");

        Driver.WaitUntil(() =>
            World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == Friendlies.Kind && match.HomeId == rival.Id)
        );
    }

    [Fact]
    public void Applied_pool_filters_are_confirmed_for_a_moment()
    {
        JoinLeague();
        Go(new ToPlayNowPool());

        Driver.Tap("Filter");
        Driver.Tap("Apply");

        Driver.See("Filters applied");
        Driver.DontSee("Filters applied");
    }

    /// <summary>Opens the pool, whose members other managers can challenge, and searches for a name.</summary>
    void SearchPool(string name)
    {
        Go(new ToPlayNowPool());
        Driver.See("I'm ready to play");
        Driver.Tap(Game.FindDeep<PlayNowView>()!.SearchButton);
        Driver.Type(name);
        Driver.Tap("Search");
    }

    /// <summary>Managers in the pool can be challenged by everybody.</summary>
    [Fact]
    public void Manager_found_in_the_pool_can_be_challenged()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();

        SearchPool(rival.Name);
        Driver.See("One manager");
        Driver.Tap("Challenge");
        Driver.Tap("Send challenge");

        Driver.See($"Your challenge is on its way to {rival.Name}");
    }

    [Fact]
    public void Pool_lists_everybody_again_when_the_search_text_is_deleted()
    {
        JoinLeague();
        SearchPool("Q7");
        Driver.See("No results found");

        Driver.Tap(Game.FindDeep<PlayNowView>()!.SearchButton);
        Driver.Press(Key.Backspace);
        Driver.Press(Key.Backspace);
        Driver.Tap("Search");

        Driver.DontSee("No results found");
    }

    /// <summary>Managers in the pool can be challenged by everybody.</summary>
    [Fact]
    public void Pool_page_shows_another_manager_who_joins_the_pool()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.See("I'm ready to play");
        var (othersGame, _) = StartSecondGame();
        string othersName = othersGame.Manager.UserName;
        Driver.DontSee(othersName);

        _ = othersGame.Server.Send(ApiHelper.TogglePlayNowStatus());

        WaitForPush(() => Driver.Shows(othersName));
    }

    /// <summary>Every day, other computer managers wait in the pool.</summary>
    [Fact]
    public void Open_pool_page_shows_the_new_members_when_a_day_begins()
    {
        AdvanceToEndOfDay(secondsLeft: 20);
        Go(new ToPlayNowPool());
        WaitForListening(Rooms.OfPlayNow()); // otherwise, the page wouldn't be told of the new members
        Driver.WaitUntil(() => FindShownMember() != null);
        string formerMember = FindShownMember()!;

        AdvanceTime(25);

        WaitForPush(() => !Driver.Shows(formerMember));
        WaitForPush(() => FindShownMember() != null);
    }

    void AdvanceToEndOfDay(int secondsLeft)
    {
        int secondsToNextDay = World.Clock.SecondsTo(DayEnds.EndOf(World.Calendar.Days + 1));
        AdvanceWorld(TimeSpan.FromSeconds(secondsToNextDay - secondsLeft));
        // after such a jump of the clock, as if the machine had slept, the game refreshes its page first
        Driver.Wait(15);
    }

    /// <summary>Returns the name of a current member of the pool who can be seen, or null if there is none.</summary>
    string? FindShownMember()
    {
        var names = ReadWorld(() => World.PlayNowPool.Members.Select(manager => manager.Name).ToList());
        return Driver.FindFirst(names);
    }

    /// <summary>Managers in the pool can be challenged by everybody.</summary>
    [Fact]
    public void Pool_no_longer_shows_a_manager_who_has_been_blocked()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.WaitUntil(() => FindShownMember() != null);
        string blockedMember = FindShownMember()!;

        Go(new ToShop());
        Block(blockedMember);
        Driver.Tap(Game.Frame!.BackButton);

        Driver.See("I'm ready to play");
        Driver.DontSee(blockedMember);
    }

    void Block(string managersName) =>
        ChangeWorld(() => World.Blocks.Add(Manager, World.Managers.Single(manager => manager.Name == managersName)));

    [Fact]
    public void Pool_ranking_counts_a_win_while_the_manager_was_on_another_page()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.Tap("Today", until: "Nobody has won a challenge yet");

        Go(new ToShop());
        ChangeWorld(() => World.PlayNowPool.RecordWin(Manager));
        Driver.Tap(Game.Frame!.BackButton);

        Driver.See(Manager.Name);
    }

    void OpenSeriesForm(Club rival)
    {
        Go(new ToSeries(rival.Id));
        Driver.See("Crumbling");
        Driver.Settle();
    }

    void SelectMatchOfSeries(int number) =>
        Driver.Tap(Game.FindDeep<Toggle>(ticket => ticket.Name == $"Match {number}")!);

    /// <summary>Sends the request for the series that the form describes, and returns the request.</summary>
    ClubChallenge SendSeriesRequest(Club rival)
    {
        Driver.Tap("Send request");
        Driver.See($"Your request is on its way to {rival.Name}");
        return Assert.Single(World.SentChallengesOf(OwnClub.Id));
    }

    /// <summary>A series has five matches, all on a flat pitch unless the manager chooses another.</summary>
    [Fact]
    public void Series_is_requested_with_a_bounty_and_a_pitch_for_each_match()
    {
        JoinLeague();
        var rival = World.Clubs.First(club => club != OwnClub && World.ComputerRivals.AcceptsStakes(club, OwnClub));
        OpenSeriesForm(rival);

        SelectMatchOfSeries(number: 2);
        Driver.Tap("Crumbling");
        Driver.Tap("25K"); // the bounty for the winner
        var series = SendSeriesRequest(rival);

        Assert.Equal(25_000, series.Bounty);
        Assert.Equal(
            [Pitches.Flat, Pitches.Crumbling, Pitches.Flat, Pitches.Flat, Pitches.Flat],
            series.Matches.Select(match => match.PitchId)
        );
    }

    void SelectStartTime(long startsAt)
    {
        string name = DescribeTime(startsAt);
        Driver.Tap(Game.FindDeep<Toggle>(time => time.Name == name)!);
    }

    /// <summary>Describes a time of the world as the game shows it.</summary>
    string DescribeTime(long time) => Game.DescribeTime(World.Clock.UnixOf(time)).Text;

    /// <summary>No two matches of a series can begin at the same time.</summary>
    [Fact]
    public void Two_matches_of_a_series_swap_times_if_one_is_moved_to_the_time_of_the_other()
    {
        JoinLeague();
        var rival = FindWillingClub();
        var times = World.FreeTimeSlots.Find(OwnClub, rival, ClubRules.MatchesPerSeries);
        OpenSeriesForm(rival);

        SelectMatchOfSeries(number: 1);
        Driver.Tap("Crumbling"); // a pitch by which the match can be recognised
        SelectStartTime(times[^1]);
        var matches = SendSeriesRequest(rival).Matches;

        var firstMatch = matches.Single(match => match.PitchId == Pitches.Crumbling);
        Assert.Equal(times[^1], firstMatch.StartsAt);
        Assert.Equal(times, matches.Select(match => match.StartsAt)); // each time is still used once
    }

    /// <summary>Only one request at a time can be open between two managers.</summary>
    [Fact]
    public void Second_series_cannot_be_requested_before_the_first_is_answered()
    {
        JoinLeague();
        var rival = FindWillingClub();
        SendRequest(OwnClub, rival, SeriesMatches.Kind, World.FreeTimeSlots.Find(OwnClub, rival, count: 2));

        Go(new ToTeam(rival.Id));

        Driver.Tap("Challenge", until: "already have an open request");
    }

    /// <summary>
    /// Presses "Challenge" on the page of a club, and then "Several matches" in the menu that this opens.
    /// </summary>
    void ChallengeToSeries(Club rival)
    {
        const string Series = "Several matches, one bounty";
        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", until: Series);
        Driver.Tap(Series);
    }

    /// <summary>
    /// New clubs play in the qualifiers, whose matches follow each other so closely that no series fits between them.
    /// </summary>
    [Fact]
    public void Team_page_says_when_a_series_can_begin_after_the_qualifiers()
    {
        JoinLeague();
        var rival = FindWillingClub();

        ChallengeToSeries(rival);

        string firstTime = DescribeTime(FindFirstSeriesTime(rival));
        Driver.See("You can start a series once the qualifiers are over");
        Driver.See($"at {firstTime}.");
    }

    /// <summary>New clubs play 14 rounds of qualifiers, and have no time for a series of matches until then.</summary>
    [Fact]
    public void Series_of_matches_cannot_begin_before_the_last_round_of_the_qualifiers()
    {
        const int LastRound = 13; // counted from 0
        JoinLeague();
        long startOfLastRound = World.Leagues[OwnClub.LeagueId].StartOf(LastRound);

        long firstTime = FindFirstSeriesTime(FindWillingClub());

        Assert.True(firstTime > startOfLastRound);
    }

    long FindFirstSeriesTime(Club rival) => World.FreeTimeSlots.Find(OwnClub, rival, count: 1)[0];

    /// <summary>Unlike a series, a single match can be played between those of the qualifiers.</summary>
    long FindFirstMatchTime(Club rival) =>
        World.FreeTimeSlots.Find(OwnClub, rival, count: 1, besideQualifiers: true)[0];

    /// <summary>The next league may have a match at the start of a day.</summary>
    [Fact]
    public void No_series_match_is_offered_at_the_start_of_a_day()
    {
        JoinLeague();

        var times = World.FreeTimeSlots.Find(OwnClub, FindWillingClub(), 10);

        Assert.Equal(10, times.Count);
        Assert.DoesNotContain(times, time => time % WorldClock.Day == 0);
    }

    /// <summary>The form offers several start times, and replaces one that passes while the form is open.</summary>
    [Fact]
    public void Challenge_can_still_be_sent_when_the_first_start_time_has_passed()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();
        Go(new ToChallenge(rival.Id, "Challenge"));

        LetFirstStartTimePass(FindFirstMatchTime(rival));
        Driver.Tap(FirstStartTime!);
        Driver.Tap("Send challenge");

        Driver.See("Your challenge is on its way");
    }

    [Fact]
    public void Series_request_can_still_be_sent_when_the_first_start_time_has_passed()
    {
        var rival = World.Clubs.First(club => club != OwnClub);
        Go(new ToSeries(rival.Id));

        LetFirstStartTimePass(FindFirstSeriesTime(rival));
        Driver.Tap("Send request");

        Driver.See("Your request is on its way");
    }

    /// <summary>Waits until the first time that the open form offers has passed, and the form offers a later one.</summary>
    void LetFirstStartTimePass(long firstTime)
    {
        Driver.WaitUntil(() => FirstStartTime != null);
        string passedTime = FirstStartTime!.Name;

        AdvanceTime(World.Clock.SecondsTo(firstTime), step: 10);

        Driver.WaitUntil(() => FirstStartTime!.Name != passedTime);
    }

    /// <summary>The button for the earliest start time that the form offers, apart from "Now".</summary>
    Toggle? FirstStartTime =>
        Game
            .PopupLayer.FindDeep<ChipPicker>(choice => choice.FindDeep<Label>(label => label.Text == "Start") != null)
            ?.FindDeep<Toggle>(time => time.Name.Contains(':'));

    /// <summary>Only members can bookmark requests.</summary>
    void OpenHomeAsMember()
    {
        BecomeMember();
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    /// <summary>Bookmarks the only request that another manager has sent.</summary>
    void BookmarkRequest()
    {
        Go(new ToPendingRequests());
        Driver.WaitUntil(() => Game.FindDeep<RequestCard>() is { BookmarkButton.IsVisible: true });
        Game.FindDeep<RequestCard>()!.BookmarkButton.Press();
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
    }

    /// <summary>Opens the bookmarks, which begin with those of players, and changes to those of series.</summary>
    void OpenBookmarkedSeries()
    {
        Go(new ToBookmarks());
        Driver.DontSee("Decline"); // the page with the open requests has gone
        Driver.Tap("Players", until: "Series");
        Driver.Tap("Series", until: RequestMessage);
    }

    [Fact]
    public void Bookmarked_series_request_is_listed_among_the_bookmarks()
    {
        JoinLeague();
        OpenHomeAsMember();
        var rival = FindWillingClub();
        SendRequest(rival, OwnClub, SeriesMatches.Kind, World.FreeTimeSlots.Find(rival, OwnClub, count: 2));

        BookmarkRequest();
        OpenBookmarkedSeries();

        Driver.See($"{rival.Name} v {OwnClub.Name}");
    }

    /// <summary>The managers can play for a stake, which the winner gets.</summary>
    [Fact]
    public void Challenge_without_a_stake_still_costs_a_fee()
    {
        JoinLeague();
        Go(new ToChallenge(FindWillingClub().Id, "Instant"));
        Driver.See("Play now");
        Driver.Settle();

        Driver.Tap("Challenge", until: "No stake");

        Driver.See($"Costs {Challenges.Fee}");
    }

    /// <summary>Instant matches begin without an answer.</summary>
    [Fact]
    public void Challenge_form_warns_of_an_absent_manager_only_if_they_have_to_answer()
    {
        const string Warning = "may not answer your challenge";
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Managers.Edit(World.ManagerOf(rival.Id)).IsComputer = false);
        Go(new ToChallenge(rival.Id, "Challenge"));
        Driver.See(Warning);

        Driver.Tap("Instant");

        Driver.DontSee(Warning);
    }

    [Fact]
    public void Challenge_menu_says_once_that_a_higher_club_plays_only_friendlies()
    {
        const string Reason = "However, you can play friendlies against them.";
        JoinLeague();
        Go(new ToTeam(FindHigherClub().Id));

        Driver.Tap("Challenge", until: Reason);

        Assert.Single(ScreenText.ReadAll(Driver.Screen), text => text.Contains(Reason));
    }

    /// <summary>The form was to open for an instant match, but opens for a friendly and says why.</summary>
    [Fact]
    public void Challenge_form_proposes_a_friendly_to_a_higher_club()
    {
        JoinLeague();

        Go(new ToChallenge(FindHigherClub().Id, "Instant"));

        Driver.See("You are not allowed to challenge higher-division teams.");
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
        Driver.See("Send proposal"); // the button's text for friendlies
    }

    /// <summary>Clubs of a higher division can be asked for friendlies, but not for instant matches.</summary>
    [Fact]
    public void Challenge_form_sends_only_friendlies_to_a_higher_club()
    {
        JoinLeague();
        Go(new ToChallenge(FindHigherClub().Id, "Instant"));
        Driver.WaitUntil(() => ChallengeForm is { Kind: ChallengeKind.Friendly, SendButton.Enabled: true });

        Driver.Tap("Instant");
        Driver.WaitUntil(() => !ChallengeForm!.SendButton.Enabled);
        Driver.See("You are not allowed to challenge higher-division teams.");
        Assert.Null(ChallengeForm!.SendButton.Cost);

        Driver.Tap("Friendly");
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
    }

    /// <summary>A blitz consists of full matches that are played at once, and each of them costs Glintcoins.</summary>
    [Fact]
    public void Blitz_cannot_have_more_matches_than_the_manager_can_pay_for()
    {
        JoinLeague();
        SetGlintcoins(9 * QuickMatches.BlitzFee);
        OpenBlitzForm(FindWillingClub());

        Driver.Tap("Play 10");

        Driver.See("Not enough Glintcoins");
        Assert.Equal(9 * QuickMatches.BlitzFee, Manager.Glintcoins);
    }

    /// <summary>Plays a single match against a club, and waits for its result.</summary>
    void PlayBlitzMatch(Club rival)
    {
        OpenBlitzForm(rival);
        Driver.Tap("Play 1");
        Driver.WaitUntil(() => BlitzResults is { Score.IsVisible: true, PlayMoreButton.Enabled: true });
    }

    /// <summary>The matches of a blitz are played at once, and each of them costs Glintcoins.</summary>
    [Fact]
    public void Blitz_match_costs_its_fee()
    {
        JoinLeague();
        SetGlintcoins(3 * QuickMatches.BlitzFee);

        PlayBlitzMatch(FindWillingClub());

        Assert.Single(World.MatchesOf(OwnClub.Id), match => match.Kind == BlitzMatches.Kind);
        Assert.Equal(2 * QuickMatches.BlitzFee, Manager.Glintcoins);
    }

    [Fact]
    public void Blitz_result_leads_to_the_matchs_summary()
    {
        JoinLeague();
        SetGlintcoins(20);
        PlayBlitzMatch(FindWillingClub());

        Driver.Tap(BlitzResults!.FindDeep<PlayedMatchRow>()!);

        Driver.See("Player of the match");
    }

    /// <summary>A blitz is a row of matches that are played at once, each for a fee.</summary>
    [Fact]
    public void Closing_a_blitz_charges_for_no_further_matches()
    {
        JoinLeague();
        SetGlintcoins(20);
        OpenBlitzForm(FindWillingClub());
        Driver.Tap("Play 10");
        WaitUntilNextBlitzMatchIsDue();
        int glintcoins = Manager.Glintcoins;

        CloseBlitzResults();
        Driver.Settle(); // long enough for two more matches

        Assert.Equal(glintcoins, Manager.Glintcoins);
    }

    /// <summary>
    /// The next match begins .35 seconds after the first result. Stops shortly before, so that it would begin while the
    /// results are fading out.
    /// </summary>
    void WaitUntilNextBlitzMatchIsDue()
    {
        Driver.WaitUntil(() => BlitzResults is { Score.IsEmpty: false });
        Driver.Wait(.2);
    }

    [Fact]
    public void Returning_from_the_shop_reopens_the_challenge_form()
    {
        JoinLeague();
        SetGlintcoins(0);
        Go(new ToChallenge(FindWillingClub().Id, "Instant"));
        Driver.Settle();

        // the manager can't pay for the match, so the game offers to buy Glintcoins
        Driver.Tap(ChallengeForm!.SendButton);
        Driver.Tap("To the shop");
        Driver.See("Get more");
        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => ChallengeForm is { IsVisible: true, Kind: ChallengeKind.Instant });
    }

    /// <summary>The players can play ten blitz matches a day.</summary>
    void PlayBlitzesEarlierToday(int count, Club rival) =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < count; i++)
                World.QuickMatches.PlayBlitz(Manager, rival, pitch: null);
        });

    const string TiredPlayers = "had enough for now";

    /// <summary>The players can play ten blitz matches a day: here one earlier, and now the other nine.</summary>
    [Fact]
    public void Blitz_results_stay_on_the_screen_when_the_players_are_too_tired_for_more()
    {
        JoinLeague();
        SetGlintcoins(50);
        var rival = FindWillingClub();
        PlayBlitzesEarlierToday(1, rival);
        OpenBlitzForm(rival);

        Driver.Tap("Play 9");

        Driver.See(TiredPlayers);
        Assert.False(BlitzResults!.Score.IsEmpty);
    }

    /// <summary>The players can play ten blitz matches a day: here nine earlier, and now the last one.</summary>
    void OpenFormForLastBlitzOfDay()
    {
        JoinLeague();
        SetGlintcoins(50);
        var rival = FindWillingClub();
        PlayBlitzesEarlierToday(9, rival);
        OpenBlitzForm(rival);
    }

    [Fact]
    public void Open_blitz_results_say_how_much_longer_the_players_have_to_rest()
    {
        OpenFormForLastBlitzOfDay();
        Driver.Tap("Play 1");
        Driver.See("Come back in 15 minutes!");

        Driver.Step(60);

        Driver.See("Come back in 14 minutes!");
    }

    [Fact]
    public void Challenge_form_is_disabled_after_the_last_blitz_of_the_day()
    {
        OpenFormForLastBlitzOfDay();

        Driver.Tap("Play 1");
        Driver.See(TiredPlayers);
        CloseBlitzResults();

        Driver.WaitUntil(() => !ChallengeForm!.SendButton.Enabled);
        Driver.See(TiredPlayers);
    }

    /// <summary>The players can play ten blitz matches a day.</summary>
    [Fact]
    public void Blitz_that_cannot_begin_closes_by_itself()
    {
        JoinLeague();
        SetGlintcoins(50);
        var rival = FindWillingClub();
        PlayBlitzesEarlierToday(10, rival);
        int glintcoins = Manager.Glintcoins;

        OpenBlitz(rival);

        Driver.WaitUntil(() => BlitzResults == null);
        Assert.Equal(glintcoins, Manager.Glintcoins);
        Assert.Equal(10, World.MatchesOf(OwnClub.Id).Count(match => match.Kind == BlitzMatches.Kind));
    }

    /// <summary>Opens the page on which a blitz of one match is played, without the form that leads there.</summary>
    void OpenBlitz(Club rival)
    {
        var blitz = new ToBlitz(rival.Id, rival.Name, TeamLogo: "", Matches: 1, QuickMatches.BlitzFee);
        Driver.Screen.RunGuarded(() => Game.OpenPopup(blitz));
        Driver.WaitUntil(() => BlitzResults != null);
    }

    [Fact]
    public void Music_pauses_during_a_blitz()
    {
        JoinLeague();
        SetGlintcoins(20);

        PlayBlitzMatch(FindWillingClub());
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume == 0);

        CloseBlitzResults();
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume > 0);
    }

    /// <summary>The page of another club compares the runs of both clubs in their matches against each other.</summary>
    [Fact]
    public void Team_page_counts_the_runs_of_a_blitz_match_after_the_blitz_is_closed()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();
        Go(new ToTeam(rival.Id));

        PlayBlitzMatch(rival);
        CloseBlitzResults();
        Driver.Press(Key.Escape); // closes the form in which the blitz was set up

        var match = Assert.Single(World.MatchesOf(OwnClub.Id), match => match.Kind == BlitzMatches.Kind);
        var runs = (match.ScoreOf(OwnClub.Id).Runs, match.ScoreOf(rival.Id).Runs);
        Driver.WaitUntil(() => ReadComparedRuns() == runs);
    }

    /// <summary>The two numbers that the page of another club shows on either side of "Runs".</summary>
    (int Own, int Theirs) ReadComparedRuns()
    {
        var comparisons = Game.FindDeep<ClubOverview>()!.DescendantsAndSelf().OfType<ShareBar>();
        var runs = comparisons
            .Select(bar => ScreenText.ReadAll(Driver.Screen, bar))
            .Single(texts => texts[2] == "Runs");
        return (int.Parse(runs[0]), int.Parse(runs[1]));
    }
}
