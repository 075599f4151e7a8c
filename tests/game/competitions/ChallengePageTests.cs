using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests challenging other clubs, from the league's table or the pool to the match and its result.</summary>
public sealed class ChallengePageTests : ClubTests
{
    /// <summary>Returns a club in the same league whose computer manager accepts a challenge.</summary>
    Club FindWillingClub()
    {
        lock (World.Gate)
            return World
                .Leagues[OwnClub.LeagueId]
                .Table.Select(standing => World.Clubs[standing.ClubId])
                .First(club =>
                    club != OwnClub
                    && World.ComputerRivals.WhyNotAccept(
                        club,
                        new() { ChallengerId = OwnClub.Id, ChallengedId = club.Id }
                    ) == ""
                );
    }

    [Fact]
    public void Challenge_sent_from_the_league_table_leads_to_a_match()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToLeague());
        Driver.Tap(rival.Name, wanted: "Trophies");
        Driver.Tap("Challenge");
        Driver.Tap("Unlocks at manager level 6");
        Driver.DontSee("Set time, pitch and stake");
        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.Tap("Green");
        Assert.False(Driver.Shows("Blitz"));
        Driver.Tap("Send challenge");
        Driver.See("Your challenge is on its way");

        // the other manager takes a while to answer, and the match begins soon afterwards
        while (!World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == Exhibitions.Kind))
            AdvanceWorld(TimeSpan.FromSeconds(5));
        // the game learns about the match from the response to its next request
        Driver.Tap("Matches");
        Driver.See("will play us");
        Driver.Wait(.5);
        Driver.Tap("will play us");
        Driver.See("Green pitch");
        var match = World.MatchesOf(OwnClub.Id).Single(match => match.Kind == Exhibitions.Kind);
        Assert.Equal(("Green pitch", rival.Id), (Pitches.NameOf(match.PitchId), match.AwayId));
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
    public void A_pending_friendly_request_is_shown_before_another_can_be_sent()
    {
        JoinLeague();
        var rival = FindWillingClub();
        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", wanted: "Costs nothing");
        Driver.Tap("Costs nothing");
        Driver.Tap("Send proposal");
        Driver.See("Your challenge is on its way");
        Driver.Tap("Challenge", wanted: "You and");
        Driver.Tap("You and");
        Driver.DontSee("Set time, pitch and stake");
        Driver.Tap("Challenge", wanted: "Set time, pitch and stake");
        Driver.Tap("Set time, pitch and stake");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<ChallengeView>() is { SendButton.Enabled: false });
        Driver.See("It's in your inbox");
        // an instant match can still be started, because it needs no request to the other manager
        Driver.Tap("Instant");
        Driver.WaitUntil(() =>
            Driver.Screen.FindDeep<ChallengeView>()!.SendButton is { Enabled: true, IsVisible: true }
        );
        foreach (var kind in new[] { ChallengeKind.Exhibition, ChallengeKind.Friendly })
        {
            Driver.Tap(Driver.Screen.FindDeep<ChallengeView>()!.Kinds.Children[(int)kind]);
            Driver.WaitUntil(() => Driver.Screen.FindDeep<ChallengeView>()!.RequestButton.IsVisible);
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
        Driver.Screen.RunGuarded(() => Game.Go(new ToChallenge(rival.Id, "Challenge")));
        Driver.WaitUntil(() =>
            Driver.Screen.FindDeep<ChallengeView>() is { SendButton: { Enabled: true, Locked: false } }
        );
        ClubChallenge rivalsRequest = new()
        {
            Kind = Exhibitions.Kind,
            ChallengerId = rival.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = rival.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(rivalsRequest));
        Driver.See("It's in your inbox");
        Assert.False(Driver.Screen.FindDeep<ChallengeView>()!.SendButton.Enabled);
        ChangeWorld(() => World.Challenges.RemoveRequest(rivalsRequest));
        Driver.WaitUntil(() => Driver.Screen.FindDeep<ChallengeView>()!.SendButton.Enabled);
    }

    [Fact]
    public void Shown_chance_to_win_follows_changes_to_the_team()
    {
        const int Soon = 60;
        Go(new ToChallenge(World.Clubs.First(club => club != OwnClub).Id, "Instant"));
        Driver.See("We'd win about");
        string before = Chance();
        double from = Driver.Screen.Time.Real;
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(7);
        });
        Driver.WaitUntil(() => Chance() != before);
        Assert.InRange(Driver.Screen.Time.Real - from, 0, Soon);

        string Chance() => ScreenText.ReadAll(Driver.Screen).First(line => line.Text.StartsWith("We'd win about")).Text;
    }

    [Fact]
    public void A_computer_managers_request_is_accepted_with_one_tap()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() =>
        {
            World.Challenges.SendRequest(
                new()
                {
                    Kind = Friendlies.Kind,
                    ChallengerId = rival.Id,
                    ChallengedId = OwnClub.Id,
                    Message = "Fancy a game?",
                    Matches = [new() { HostId = rival.Id }],
                }
            );
        });
        Go(new ToPendingRequests());
        Driver.See("Fancy a game?");
        Driver.Tap("Accept");
        Driver.WaitUntil(() =>
            World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == Friendlies.Kind && match.HomeId == rival.Id)
        );
    }

    [Fact]
    public void Manager_in_the_pool_can_be_found_by_name_and_challenged()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToPlayNowPool());
        Driver.Tap("Filter");
        Driver.Tap("Apply");
        Driver.See("Filters applied");
        Driver.DontSee("Filters applied");
        var search = Game.FindDeep<PlayNowView>()!.SearchButton;
        Driver.Tap(search);
        Driver.Type("Q7");
        Driver.Tap("Search");
        Driver.See("No results found");
        Driver.Tap(search);
        Driver.Press(Key.Backspace);
        Driver.Press(Key.Backspace);
        Driver.Tap("Search");
        Driver.DontSee("No results found");
        Driver.Tap(search);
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
        var (game, otherDriver) = StartSecondGame();
        var bob = World.Managers.Last(manager => !manager.IsComputer);
        Driver.DontSee(bob.Name);
        _ = game.Server.Send(ApiHelper.TogglePlayNowStatus());
        WaitForPush(() => Driver.Shows(bob.Name));
    }

    [Fact]
    public void Open_pool_page_shows_the_new_members_when_a_day_begins()
    {
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(DayEnds.EndOf(World.Calendar.Days + 1)) - 20));
        // gives the game time to refresh its page: because of the clock's jump, the machine seems to have slept
        Driver.Wait(15);
        Go(new ToPlayNowPool());
        WaitForListening(Rooms.OfPlayNow());
        string? gone = null;
        Driver.WaitUntil(() => (gone = Driver.FindFirst(Waiting())) != null);
        AdvanceTime(25);
        WaitForPush(() => !Driver.Shows(gone!));
        WaitForPush(() => Driver.FindFirst(Waiting()) != null);

        List<string> Waiting()
        {
            lock (World.Gate)
                return [.. World.PlayNowPool.Members.Select(manager => manager.Name)];
        }
    }

    [Fact]
    public void Returning_to_the_pool_hides_blocked_managers_and_shows_new_wins()
    {
        JoinLeague();
        Go(new ToPlayNowPool());
        Driver.WaitUntil(() => Game.FindDeep<ManagerCard>() != null);
        Driver.Tap(Game.FindDeep<ManagerCard>()!.Club);
        Driver.WaitUntil(() => Game.Page?.Route is ToTeam);
        var other = World.Managers[World.Clubs[((ToTeam)Game.Page!.Route).Id].ManagerId];
        ChangeWorld(() => World.Blocks.Add(Manager, other));
        Driver.Tap(Game.Frame!.BackButton);
        Driver.See("Others can challenge me");
        Driver.DontSee(other.Name);

        Driver.Tap("Today", wanted: "Nobody has won a challenge yet");
        Go(new ToShop());
        ChangeWorld(() => World.PlayNowPool.RecordWin(Manager));
        Driver.Tap(Game.Frame.BackButton);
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
        Driver.Tap(Game.FindDeep<Toggle>(ticket => ticket.Name == "Match 2")!);
        Driver.Tap("Crumbling");
        // the manager moves match 2 to the time that was planned for match 3, so match 3 gets a different time
        string third = Game.DescribeTime(World.Clock.UnixOf(World.FreeTimeSlots.Find(OwnClub, rival, 3)[2])).Text;
        Driver.Tap(Game.FindDeep<Toggle>(moment => moment.Name == third)!);
        Driver.Tap("25K");
        Driver.Tap("Send request");
        Driver.See($"Your request is on its way to {rival.Name}");
        var series = World.SentChallengesOf(OwnClub.Id).Single();
        Assert.Equal((25_000, 5), (series.Bounty, series.Matches.DistinctBy(match => match.StartsAt).Count()));
        Assert.Equal(
            ["Flat pitch", "Flat pitch", "Crumbling pitch"],
            series.Matches.Take(3).Select(match => Pitches.NameOf(match.PitchId))
        );
        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", wanted: "already have an open request");
    }

    [Fact]
    public void Qualifiers_delay_a_series_and_the_challenge_page_names_its_first_date()
    {
        JoinLeague();
        Go(new ToTeam(FindWillingClub().Id));
        Driver.Tap("Challenge", wanted: "Several matches, one bounty");
        Driver.Tap("Several matches, one bounty");
        Driver.See("You can start a series once the qualifiers are over");
        var moments = World.FreeTimeSlots.Find(OwnClub, FindWillingClub(), 10);
        Driver.See($"at {Game.DescribeTime(World.Clock.UnixOf(moments[0])).Text}.");
        Assert.True(World.Leagues[OwnClub.LeagueId].StartOf(13) < moments[0]);
        // the start of each day is kept free, because the next league may have a match then
        Assert.DoesNotContain(moments, moment => moment % WorldClock.Day == 0);
    }

    [Fact]
    public void Start_times_that_pass_are_replaced_while_the_form_is_open()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 5, "Test"));
        Go(new ToChallenge(rival.Id, "Challenge"));
        LetTheFirstGoBy();
        Driver.Tap(FirstTime!);
        Driver.Tap("Send challenge");
        Driver.See($"Your challenge is on its way to {rival.Name}");

        Go(new ToSeries(rival.Id));
        LetTheFirstGoBy();
        Driver.Tap("Send request");
        Driver.See($"Your request is on its way to {rival.Name}");

        void LetTheFirstGoBy()
        {
            Driver.WaitUntil(() => FirstTime != null);
            string first = FirstTime!.Name;
            AdvanceTime(330, step: 10);
            Driver.WaitUntil(() => FirstTime!.Name != first);
        }
    }

    Toggle? FirstTime =>
        Game
            .PopupLayer.FindDeep<ChipPicker>(choice => choice.FindDeep<Label>(label => label.Text == "Start") != null)
            ?.FindDeep<Toggle>(time => time.Name.Contains(':'));

    [Fact]
    public void A_bookmarked_series_request_is_listed_among_the_bookmarks()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
            World.Challenges.SendRequest(
                new()
                {
                    Kind = SeriesMatches.Kind,
                    ChallengerId = rival.Id,
                    ChallengedId = OwnClub.Id,
                    Message = "Roses",
                    Matches =
                    [
                        .. World
                            .FreeTimeSlots.Find(rival, OwnClub, 2)
                            .Select(moment => new PlannedMatch
                            {
                                HostId = rival.Id,
                                StartsAt = moment,
                                PitchId = 1,
                            }),
                    ],
                }
            );
        });
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
        Go(new ToPendingRequests());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<RequestCard>() is { BookmarkButton.IsVisible: true });
        Driver.Screen.FindDeep<RequestCard>()!.BookmarkButton.Press();
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
        Go(new ToBookmarks());
        Driver.DontSee("Decline");
        Driver.Tap("Players", wanted: "Series");
        Driver.Tap("Series", wanted: "Roses");
        Driver.See($"{rival.Name} v {OwnClub.Name}");
    }

    [Fact]
    public void Challenge_form_shows_the_price_of_each_kind_of_match()
    {
        JoinLeague();
        Go(new ToChallenge(FindWillingClub().Id, "Instant"));
        Driver.See("Play now");
        Driver.Wait(1);
        Driver.Tap("Challenge", wanted: "No stake");
        Driver.See($"Costs {Challenges.Fee}");
    }

    [Fact]
    public void Only_friendlies_can_be_sent_to_clubs_of_higher_divisions()
    {
        JoinLeague();
        var rival = World.Clubs.First(club => World.Challenges.CanOnlyPlayFriendlies(OwnClub, club));
        Go(new ToTeam(rival.Id));
        Driver.Tap("Challenge", wanted: "VS");
        Driver.See("However, you can play friendlies against them.");
        Assert.Single(ScreenText.ReadAll(Driver.Screen), seen =>
            seen.Contains("However, you can play friendlies against them.")
        );
        Driver.Press(Key.Escape);
        Go(new ToChallenge(rival.Id, "Instant"));
        // the form opens with a friendly, the only kind of challenge that can be sent to this club, and says why
        Driver.See("You are not allowed to challenge higher-division teams.");
        Driver.WaitUntil(() => Game.FindDeep<ChallengeView>()!.SendButton.Enabled);
        Driver.See("Send proposal");
        Driver.Tap("Instant");
        Driver.See("You are not allowed to challenge higher-division teams.");
        Driver.WaitUntil(() => !Game.FindDeep<ChallengeView>()!.SendButton.Enabled);
        Driver.Tap("Friendly");
        Driver.WaitUntil(() => Game.FindDeep<ChallengeView>()!.SendButton.Enabled);
    }

    [Fact]
    public void Blitz_has_only_as_many_matches_as_Glintcoins_allow()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 3 - Manager.Glintcoins, "Test"));
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));
        Driver.Tap("Play 10");
        Driver.See("Not enough Glintcoins");
        Driver.Tap("Not now");
        Driver.Tap("Play 1");
        Driver.WaitUntil(() => World.MatchesOf(OwnClub.Id).Exists(match => match.Kind == BlitzMatches.Kind));
        Driver.WaitUntil(() => Results is { Score.IsVisible: true, PlayMoreButton.Enabled: true });
        Assert.Equal(2, Manager.Glintcoins);
        Driver.Tap(Results!.FindDeep<PlayedMatchRow>()!);
        Driver.See("Player of the match");
    }

    [Fact]
    public void Challenge_form_keeps_the_chosen_pitch_while_the_kind_of_match_changes()
    {
        var offer = SampleChallenges.Offer;
        var driver = new ScreenDriver(
            new GamePage(
                new ToChallenge(2, "Challenge"),
                (ApiHelper.GetExhibitionOptions(2), offer),
                (ApiHelper.GetFriendlyOptions(2), offer),
                (ApiHelper.GetInstantMatchOptions(2), offer),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.Tap("Green");
        var challenge = driver.Screen.FindDeep<ChallengeView>()!;
        foreach (var kind in new[] { ChallengeKind.Blitz, ChallengeKind.Friendly, ChallengeKind.Exhibition })
        {
            driver.Tap(challenge.Kinds.Children[(int)kind]);
            driver.Wait(1);
        }
        Assert.Equal("Green pitch", challenge.Pitch.PitchName);
    }

    [Fact]
    public void Closing_a_blitz_charges_for_no_further_matches()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 20, "Test"));
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));
        Driver.Tap("Play 10");
        Driver.WaitUntil(() => Results is { Score.IsEmpty: false });
        // Escape must stop the next match, even if that match is due to begin while the results fade out
        Driver.Wait(.2f);
        int left = Manager.Glintcoins;
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Results == null);
        Assert.Equal(left, Manager.Glintcoins);
    }

    [Fact]
    public void Revenge_form_says_that_a_blitz_wins_no_victory_kit()
    {
        var offer = SampleChallenges.Offer;
        var driver = new ScreenDriver(
            new GamePage(
                new ToRevenge(1),
                (ApiHelper.GetRevengeOptions(1), offer),
                (ApiHelper.GetInstantMatchOptions(offer.RivalTeamId), offer),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.Tap("Blitz", wanted: "Play 10");
        driver.See("can't win the victory kit");
        driver.Tap("Instant");
        driver.DontSee("can't win the victory kit");
    }

    [Fact]
    public void Returning_from_the_shop_reopens_the_challenge_form()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Test"));
        Go(new ToChallenge(rival.Id, "Instant"));
        Driver.Wait(1);
        Driver.Tap(Game.FindDeep<ChallengeView>()!.SendButton);
        Driver.Tap("To the shop");
        Driver.See("Get more");
        Driver.Press(Stage.Key.Escape);
        Driver.WaitUntil(() => Game.FindDeep<ChallengeView>() is { IsVisible: true, Kind: ChallengeKind.Instant });
    }

    [Fact]
    public void Blitz_keeps_its_results_and_stops_when_the_players_are_tired()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 40, "Test"));
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));
        Driver.Tap("Play 1");
        Driver.WaitUntil(() => Results is { PlayOneButton.Enabled: true });
        Driver.DontSee("had enough for now");
        Driver.Press(Stage.Key.Escape);
        Driver.WaitUntil(() => Results == null);
        Driver.Tap("Play 9");
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume == 0);
        Driver.WaitUntil(() => Results is { PlayOneButton.Tip: not null });
        Driver.See("had enough for now");
        Assert.False(Results!.Score.IsEmpty);

        Driver.Press(Stage.Key.Escape);
        Driver.WaitUntil(() => Results == null);
        // the challenge form behind the results is disabled too
        var send = Game.FindDeep<ChallengeView>()!.SendButton;
        Driver.WaitUntil(() => !send.Enabled);
        Driver.See("had enough for now");
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToBlitz(rival.Id, rival.Name, "", 1, QuickMatches.BlitzFee)));
        Driver.WaitUntil(() => Results != null);
        Driver.WaitUntil(() => Results == null);
        Driver.WaitUntil(() => Game.Audio.Sound.Music.Volume > 0);
    }

    [Fact]
    public void Team_page_shows_blitz_matches_after_the_blitz_is_closed()
    {
        JoinLeague();
        var rival = FindWillingClub();
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 40, "Test"));
        Go(new ToTeam(rival.Id));
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToChallenge(rival.Id, "Blitz")));
        Driver.Tap("Play 1");
        Driver.WaitUntil(() => Results is { PlayOneButton.Enabled: true });
        Driver.Press(Stage.Key.Escape);
        Driver.WaitUntil(() => Results == null);
        Driver.Press(Stage.Key.Escape);
        var match = World.MatchesOf(OwnClub.Id).Single(match => match.Kind == BlitzMatches.Kind);
        Driver.See($"{(match.HomeId == OwnClub.Id ? match.Home : match.Away).Runs}");
    }

    BlitzResultsView? Results => Driver.Screen.DescendantsAndSelf().OfType<BlitzResultsView>().LastOrDefault();
}
