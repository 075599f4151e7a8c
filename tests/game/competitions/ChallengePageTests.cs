using Vantrel.Core;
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

    void SetGlintcoins(int amount) => ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = amount);

    void OpenBlitzForm(Club rival) =>
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));

    void CloseBlitzResults()
    {
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => BlitzResults == null);
    }

    [Fact]
    public void Challenge_sent_from_the_league_table_leads_to_a_match_and_its_result()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();

        Go(new ToLeague());
        Driver.Tap(rival.Name, wanted: "Trophies");
        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.Tap("Green");
        Driver.Tap("Send challenge");
        Driver.See("Your challenge is on its way");

        // the other manager takes a while to answer, and the match begins soon afterwards
        while (!World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == Exhibitions.Kind))
            AdvanceWorld(TimeSpan.FromSeconds(5));
        var match = World.MatchesOf(OwnClub.Id).Single(match => match.Kind == Exhibitions.Kind);
        Assert.Equal(rival.Id, match.AwayId);
        Assert.Equal("Green pitch", Pitches.NameOf(match.PitchId));

        // the game learns about the match from the response to its next request
        Driver.Tap("Matches");
        Driver.See("will play us");
        Driver.Wait(.5);
        Driver.Tap("will play us");
        Driver.See("Green pitch");

        // the match lasts five minutes
        AdvanceWorld(TimeSpan.FromMinutes(7));
        Assert.Equal(MatchStatus.Ended, match.Status);
        Go(new ToHome());
        Go(new ToTeam(rival.Id));
        Driver.Tap("Matches");
        Driver.ScrollTo(OwnClub.Name);
        Driver.Tap(OwnClub.Name);
        Driver.See("Player of the match");
    }

    [Fact]
    public void Blitz_is_locked_for_new_managers()
    {
        JoinLeague();
        Go(new ToTeam(FindWillingClub().Id));

        // pressing the locked option closes the menu
        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap($"Unlocks at manager level {BlitzData.UnlockLevel}");
        Driver.DontSee("Set time, pitch and stake");

        // the form for the other kinds of match has no tab for it
        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.See("Send challenge");
        Driver.See("Instant");
        Assert.False(Driver.Shows("Blitz"));
    }

    [Fact]
    public void Open_request_to_a_club_must_be_settled_before_another_is_sent()
    {
        JoinLeague();
        Go(new ToTeam(FindWillingClub().Id));
        Driver.Tap("Challenge", wanted: "Costs nothing");
        Driver.Tap("Costs nothing");
        Driver.Tap("Send proposal");
        Driver.See("Your challenge is on its way");

        // the menu locks friendlies, because "You and … already have an open request". Pressing that closes the menu
        Driver.Tap("Challenge", wanted: "You and");
        Driver.Tap("You and");
        Driver.DontSee("Set time, pitch and stake");

        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.WaitUntil(() => ChallengeForm is { SendButton.Enabled: false });
        Driver.See("It's in your inbox");

        // an instant match can still be started, because it needs no request to the other manager
        Driver.Tap("Instant");
        Driver.WaitUntil(() => ChallengeForm!.SendButton is { Enabled: true, IsVisible: true });

        foreach (var kind in new[] { ChallengeKind.Exhibition, ChallengeKind.Friendly })
        {
            Driver.Tap(ChallengeForm!.Kinds.Children[(int)kind]);
            Driver.WaitUntil(() => ChallengeForm!.RequestButton.IsVisible);
        }
        Driver.Tap("View request");
        Driver.See("Withdraw");
    }

    [Fact]
    public void Challenge_form_blocks_sending_while_the_rivals_own_request_is_open()
    {
        JoinLeague();
        var rival = FindWillingClub();
        Go(new ToTeam(rival.Id));
        Go(new ToChallenge(rival.Id, "Challenge"));
        Driver.WaitUntil(() => ChallengeForm is { SendButton: { Enabled: true, Locked: false } });

        var rivalsRequest = new ClubChallenge
        {
            Kind = Exhibitions.Kind,
            ChallengerId = rival.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = rival.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(rivalsRequest));
        Driver.See("It's in your inbox");
        Assert.False(ChallengeForm!.SendButton.Enabled);

        ChangeWorld(() => World.Challenges.RemoveRequest(rivalsRequest));
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
    }

    [Fact]
    public void Shown_chance_to_win_follows_changes_to_the_team()
    {
        const int MaxDelaySeconds = 60;
        var rival = World.Clubs.First(club => club != OwnClub);
        Go(new ToChallenge(rival.Id, "Instant"));
        Driver.See("We'd win about");
        string chanceBefore = ReadChance();
        double changedAt = Driver.Screen.Time.Real;

        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 7);
        });

        Driver.WaitUntil(() => ReadChance() != chanceBefore);
        Assert.InRange(Driver.Screen.Time.Real - changedAt, 0, MaxDelaySeconds);

        string ReadChance() =>
            ScreenText.ReadAll(Driver.Screen).First(line => line.Text.StartsWith("We'd win about")).Text;
    }

    [Fact]
    public void Computer_managers_request_is_accepted_with_one_tap()
    {
        JoinLeague();
        var rival = FindWillingClub();
        var request = new ClubChallenge
        {
            Kind = Friendlies.Kind,
            ChallengerId = rival.Id,
            ChallengedId = OwnClub.Id,
            Message = "Fancy a game?",
            Matches = [new() { HostId = rival.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(request));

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

    [Fact]
    public void Manager_in_the_pool_can_be_found_by_name_and_challenged()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();
        Go(new ToPlayNowPool());
        Driver.See("Others can challenge me");
        var searchButton = Game.FindDeep<PlayNowView>()!.SearchButton;

        Driver.Tap(searchButton);
        Driver.Type("Q7");
        Driver.Tap("Search");
        Driver.See("No results found");

        // searching for nothing lists everybody again
        Driver.Tap(searchButton);
        Driver.Press(Key.Backspace);
        Driver.Press(Key.Backspace);
        Driver.Tap("Search");
        Driver.DontSee("No results found");

        Driver.Tap(searchButton);
        Driver.Type(rival.Name);
        Driver.Tap("Search");
        Driver.See("One manager");
        Driver.Tap("Challenge");
        Driver.Tap("Send challenge");
        Driver.See($"Your challenge is on its way to {rival.Name}");
    }

    [Fact]
    public void Pool_page_shows_another_manager_who_joins_the_pool()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.See("Others can challenge me");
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
        const int SecondsLeft = 20;
        int secondsToNextDay = World.Clock.SecondsTo(DayEnds.EndOf(World.Calendar.Days + 1));
        AdvanceWorld(TimeSpan.FromSeconds(secondsToNextDay - SecondsLeft));
        // gives the game time to refresh its page: because of the clock's jump, the machine seems to have slept
        Driver.Wait(15);
        Go(new ToPlayNowPool());
        WaitForListening(Rooms.OfPlayNow());
        string? formerMember = null;
        Driver.WaitUntil(() => (formerMember = Driver.FindFirst(GetMemberNames())) != null);

        AdvanceTime(SecondsLeft + 5);

        WaitForPush(() => !Driver.Shows(formerMember!));
        WaitForPush(() => Driver.FindFirst(GetMemberNames()) != null);

        List<string> GetMemberNames() =>
            ReadWorld(() => World.PlayNowPool.Members.Select(manager => manager.Name).ToList());
    }

    [Fact]
    public void Pool_hides_a_manager_who_was_blocked_on_another_page()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.WaitUntil(() => Game.FindDeep<ManagerCard>() != null);

        Driver.Tap(Game.FindDeep<ManagerCard>()!.Club);
        Driver.WaitUntil(() => Game.Page?.Route is ToTeam);
        int clubId = ((ToTeam)Game.Page!.Route).Id;
        var blocked = World.ManagerOf(clubId);
        ChangeWorld(() => World.Blocks.Add(Manager, blocked));

        Driver.Tap(Game.Frame!.BackButton);
        Driver.See("Others can challenge me");
        Driver.DontSee(blocked.Name);
    }

    [Fact]
    public void Pool_ranking_counts_a_win_while_the_manager_was_on_another_page()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.Tap("Today", wanted: "Nobody has won a challenge yet");

        Go(new ToShop());
        ChangeWorld(() => World.PlayNowPool.RecordWin(Manager));
        Driver.Tap(Game.Frame!.BackButton);

        Driver.See(Manager.Name);
    }

    [Fact]
    public void Each_match_of_a_series_has_its_own_pitch_and_time()
    {
        JoinLeague();
        var rival = World.Clubs.First(club => club != OwnClub && World.ComputerRivals.AcceptsStakes(club, OwnClub));
        Go(new ToSeries(rival.Id));
        Driver.See("Crumbling");
        Driver.Wait(1);

        // the manager moves match 2 to the time that was planned for match 3, so match 3 gets a different time
        Driver.Tap(Game.FindDeep<Toggle>(ticket => ticket.Name == "Match 2")!);
        Driver.Tap("Crumbling");
        long timeOfMatch3 = World.FreeTimeSlots.Find(OwnClub, rival, 3)[2];
        string chosenTime = Game.DescribeTime(World.Clock.UnixOf(timeOfMatch3)).Text;
        Driver.Tap(Game.FindDeep<Toggle>(time => time.Name == chosenTime)!);
        Driver.Tap("25K");
        Driver.Tap("Send request");
        Driver.See($"Your request is on its way to {rival.Name}");

        // the request lists the matches by time
        var series = World.SentChallengesOf(OwnClub.Id).Single();
        Assert.Equal(25_000, series.Bounty);
        Assert.Equal(ClubRules.MatchesPerSeries, series.Matches.DistinctBy(match => match.StartsAt).Count());
        Assert.Equal(
            ["Flat pitch", "Flat pitch", "Crumbling pitch"],
            series.Matches.Take(3).Select(match => Pitches.NameOf(match.PitchId))
        );

        // until the other manager answers, no second series can be requested
        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", wanted: "already have an open request");
    }

    /// <summary>The matches of the qualifiers follow each other so closely that no others fit between them.</summary>
    [Fact]
    public void Team_page_says_when_a_series_can_begin_after_the_qualifiers()
    {
        const int QualifierRounds = 14;
        JoinLeague();
        var rival = FindWillingClub();
        var freeTimes = World.FreeTimeSlots.Find(OwnClub, rival, 10);

        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", wanted: "Several matches, one bounty");
        Driver.Tap("Several matches, one bounty");

        Driver.See("You can start a series once the qualifiers are over");
        Driver.See($"at {Game.DescribeTime(World.Clock.UnixOf(freeTimes[0])).Text}.");
        long lastRoundStart = World.Leagues[OwnClub.LeagueId].StartOf(QualifierRounds - 1);
        Assert.True(lastRoundStart < freeTimes[0]);
        // the start of each day is kept free, because the next league may have a match then
        Assert.DoesNotContain(freeTimes, time => time % WorldClock.Day == 0);
    }

    [Fact]
    public void Start_times_that_pass_are_replaced_while_the_form_is_open()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();

        Go(new ToChallenge(rival.Id, "Challenge"));
        WaitUntilFirstTimeIsReplaced();
        Driver.Tap(FirstStartTime!);
        Driver.Tap("Send challenge");
        Driver.See($"Your challenge is on its way to {rival.Name}");

        Go(new ToSeries(rival.Id));
        WaitUntilFirstTimeIsReplaced();
        Driver.Tap("Send request");
        Driver.See($"Your request is on its way to {rival.Name}");

        void WaitUntilFirstTimeIsReplaced()
        {
            const int SecondsBetweenTimes = 5 * 60;
            Driver.WaitUntil(() => FirstStartTime != null);
            string passedTime = FirstStartTime!.Name;
            AdvanceTime(SecondsBetweenTimes + 30, step: 10);
            Driver.WaitUntil(() => FirstStartTime!.Name != passedTime);
        }
    }

    /// <summary>The button for the earliest start time that the form offers, apart from "Now".</summary>
    Toggle? FirstStartTime =>
        Game
            .PopupLayer.FindDeep<ChipPicker>(choice => choice.FindDeep<Label>(label => label.Text == "Start") != null)
            ?.FindDeep<Toggle>(time => time.Name.Contains(':'));

    [Fact]
    public void Bookmarked_series_request_is_listed_among_the_bookmarks()
    {
        JoinLeague();
        var rival = FindWillingClub();
        var matches = World
            .FreeTimeSlots.Find(rival, OwnClub, 2)
            .Select(time => new PlannedMatch
            {
                HostId = rival.Id,
                StartsAt = time,
                PitchId = 1,
            });
        var series = new ClubChallenge
        {
            Kind = SeriesMatches.Kind,
            ChallengerId = rival.Id,
            ChallengedId = OwnClub.Id,
            Message = "Roses",
            Matches = [.. matches],
        };
        ChangeWorld(() =>
        {
            // only members can bookmark requests
            World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
            World.Challenges.SendRequest(series);
        });
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);

        Go(new ToPendingRequests());
        Driver.WaitUntil(() => Game.FindDeep<RequestCard>() is { BookmarkButton.IsVisible: true });
        Game.FindDeep<RequestCard>()!.BookmarkButton.Press();
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);

        Go(new ToBookmarks());
        Driver.DontSee("Decline");
        Driver.Tap("Players", wanted: "Series");
        Driver.Tap("Series", wanted: "Roses");
        Driver.See($"{rival.Name} v {OwnClub.Name}");
    }

    [Fact]
    public void Challenge_without_a_stake_still_costs_a_fee()
    {
        JoinLeague();
        Go(new ToChallenge(FindWillingClub().Id, "Instant"));
        Driver.See("Play now");
        Driver.Wait(1);

        Driver.Tap("Challenge", wanted: "No stake");

        Driver.See($"Costs {Challenges.Fee}");
    }

    [Fact]
    public void Challenge_menu_says_once_that_a_higher_club_plays_only_friendlies()
    {
        const string Reason = "However, you can play friendlies against them.";
        JoinLeague();
        Go(new ToTeam(FindHigherClub().Id));

        Driver.Tap("Challenge", wanted: "VS");

        Driver.See(Reason);
        Assert.Single(ScreenText.ReadAll(Driver.Screen), text => text.Contains(Reason));
    }

    [Fact]
    public void Challenge_form_sends_only_friendlies_to_a_higher_club()
    {
        const string Reason = "You are not allowed to challenge higher-division teams.";
        JoinLeague();

        // the form opens with a friendly instead of the instant match, and says why
        Go(new ToChallenge(FindHigherClub().Id, "Instant"));
        Driver.See(Reason);
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
        Driver.See("Send proposal");

        Driver.Tap("Instant");
        Driver.See(Reason);
        Driver.WaitUntil(() => !ChallengeForm!.SendButton.Enabled);

        Driver.Tap("Friendly");
        Driver.WaitUntil(() => ChallengeForm!.SendButton.Enabled);
    }

    [Fact]
    public void Blitz_has_only_as_many_matches_as_Glintcoins_allow()
    {
        JoinLeague();
        SetGlintcoins(3 * QuickMatches.BlitzFee);
        OpenBlitzForm(FindWillingClub());

        Driver.Tap("Play 10");
        Driver.See("Not enough Glintcoins");
        Driver.Tap("Not now");

        Driver.Tap("Play 1");
        Driver.WaitUntil(() => World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == BlitzMatches.Kind));
        Driver.WaitUntil(() => BlitzResults is { Score.IsVisible: true, PlayMoreButton.Enabled: true });
        Assert.Equal(2 * QuickMatches.BlitzFee, Manager.Glintcoins);

        // the result leads to the match's summary
        Driver.Tap(BlitzResults!.FindDeep<PlayedMatchRow>()!);
        Driver.See("Player of the match");
    }

    [Fact]
    public void Closing_a_blitz_charges_for_no_further_matches()
    {
        JoinLeague();
        SetGlintcoins(20);
        OpenBlitzForm(FindWillingClub());
        Driver.Tap("Play 10");
        Driver.WaitUntil(() => BlitzResults is { Score.IsEmpty: false });
        // Escape must stop the next match, even if that match is due to begin while the results fade out
        Driver.Wait(.2f);
        int glintcoins = Manager.Glintcoins;

        CloseBlitzResults();

        Assert.Equal(glintcoins, Manager.Glintcoins);
    }

    [Fact]
    public void Returning_from_the_shop_reopens_the_challenge_form()
    {
        JoinLeague();
        SetGlintcoins(0);
        Go(new ToChallenge(FindWillingClub().Id, "Instant"));
        Driver.Wait(1);

        // the manager can't pay for the match, so the game offers to buy Glintcoins
        Driver.Tap(ChallengeForm!.SendButton);
        Driver.Tap("To the shop");
        Driver.See("Get more");
        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => ChallengeForm is { IsVisible: true, Kind: ChallengeKind.Instant });
    }

    [Fact]
    public void Players_are_too_tired_for_another_blitz_after_ten_matches()
    {
        const string Reason = "had enough for now";
        JoinLeague();
        SetGlintcoins(50);
        var rival = FindWillingClub();
        OpenBlitzForm(rival);

        Driver.Tap("Play 1");
        Driver.WaitUntil(() => BlitzResults is { PlayOneButton.Enabled: true });
        Driver.DontSee(Reason);
        CloseBlitzResults();

        // after the other nine, the results stay on the screen, but no more matches can be played
        Driver.Tap("Play 9");
        Driver.WaitUntil(() => BlitzResults is { PlayOneButton.Tip: not null });
        Driver.See(Reason);
        Assert.False(BlitzResults!.Score.IsEmpty);
        CloseBlitzResults();

        // the challenge form behind the results is disabled too
        Driver.WaitUntil(() => !ChallengeForm!.SendButton.Enabled);
        Driver.See(Reason);
    }

    [Fact]
    public void Blitz_that_cannot_begin_closes_by_itself()
    {
        JoinLeague();
        SetGlintcoins(50);
        var rival = FindWillingClub();
        ChangeWorld(() =>
        {
            for (int i = 0; i < ClubRules.BlitzesPerDay; i++)
                World.QuickMatches.PlayBlitz(Manager, rival, pitch: null);
        });

        var blitz = new ToBlitz(rival.Id, rival.Name, "", Matches: 1, QuickMatches.BlitzFee);
        Driver.Screen.RunGuarded(() => Game.OpenPopup(blitz));

        Driver.WaitUntil(() => BlitzResults != null);
        Driver.WaitUntil(() => BlitzResults == null);
    }

    [Fact]
    public void Music_pauses_during_a_blitz()
    {
        JoinLeague();
        SetGlintcoins(20);
        OpenBlitzForm(FindWillingClub());

        Driver.Tap("Play 1");
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume == 0);

        Driver.WaitUntil(() => BlitzResults is { PlayOneButton.Enabled: true });
        CloseBlitzResults();
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume > 0);
    }

    [Fact]
    public void Team_page_shows_blitz_matches_after_the_blitz_is_closed()
    {
        JoinLeague();
        SetGlintcoins(20);
        var rival = FindWillingClub();
        Go(new ToTeam(rival.Id));
        OpenBlitzForm(rival);
        Driver.Tap("Play 1");
        Driver.WaitUntil(() => BlitzResults is { PlayOneButton.Enabled: true });

        CloseBlitzResults();
        Driver.Press(Key.Escape);

        var match = World.MatchesOf(OwnClub.Id).Single(match => match.Kind == BlitzMatches.Kind);
        var ownInnings = match.HomeId == OwnClub.Id ? match.Home : match.Away;
        Driver.See($"{ownInnings.Runs}");
    }
}
