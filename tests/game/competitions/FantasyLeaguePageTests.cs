using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Plays the fantasy league of the world cup, from selecting an eleven to its points and rankings.</summary>
public sealed class FantasyLeaguePageTests : ClubTests
{
    /// <summary>The real time in which an hour passes in the game's world.</summary>
    static readonly TimeSpan hour = TimeSpan.FromMinutes(15) / 24;

    FantasyLeague League => World.FantasyLeague;

    /// <summary>The popup in which the manager chooses the players.</summary>
    FantasySquadView SquadPopup => Driver.Screen.FindDeep<FantasySquadView>()!;

    void AdvanceWorldUntil(Func<bool> condition)
    {
        const int MaxHours = 160;
        for (int hours = 0; hours < MaxHours && !condition(); hours++)
            AdvanceWorld(hour);
        Assert.True(condition());
    }

    /// <summary>
    /// Unlocks the league for the manager, and waits for the draw of the world cup. Elevens can then be chosen for the
    /// first match day.
    /// </summary>
    FantasyDay WaitForFirstDay(int glintcoins = 0)
    {
        UnlockFeature(Feature.Tournaments);
        SetGlintcoins(glintcoins);
        AdvanceWorldUntil(() => League.Days.Count == 1);
        return League.Days[0];
    }

    /// <summary>
    /// Opens the page for the first time. It asks whether the manager wants to play for reputation, which is free, or
    /// for Glintcoins, before they can choose an eleven.
    /// </summary>
    void JoinFantasyLeague()
    {
        Go(new ToFantasyLeague());
        Driver.Tap("For reputation");
        Driver.See("Choose eleven");
    }

    /// <param name="number">The club's number, from 1. Number 0 selects the best players of all clubs.</param>
    void ListPlayersOfClub(int number) => SquadPopup.FindDeep<TilePicker>()!.Select(number);

    void GoBack() => Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());

    /// <summary>Managers of the fantasy league choose players who take part in a world cup.</summary>
    [Fact]
    public void Fantasy_league_announces_the_draw_of_the_first_world_cup()
    {
        Go(new ToFantasyLeague());

        Driver.See("The next draw is in");
    }

    /// <summary>
    /// Managers play either for reputation or, if they pay a fee, for Glintcoins. They can change their mind until the
    /// next match day begins.
    /// </summary>
    [Fact]
    public void Fantasy_league_offers_playing_for_coins_again_for_the_next_match_day()
    {
        WaitForFirstDay(glintcoins: 0);
        JoinFantasyLeague();

        AdvanceWorldUntil(() => League.Days.Count == 2);

        Driver.See("For 5 Glintcoins");
    }

    /// <summary>Managers play for reputation, which is free, or pay a fee to play for Glintcoins.</summary>
    [Fact]
    public void Manager_can_change_to_playing_for_coins_after_missing_a_match_day()
    {
        WaitForFirstDay(glintcoins: FantasyPrizes.Fee);
        JoinFantasyLeague(); // for reputation
        MissSecondDay();

        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("Yes");

        Driver.See("You're now playing for Glintcoins.");
        Driver.DontSee("The world cup is on!"); // the title of the question
    }

    void MissSecondDay()
    {
        AdvanceWorldUntil(() => League.Days.Count == 3);
        Driver.Settle();
    }

    /// <summary>Managers who play for Glintcoins are ranked in groups.</summary>
    [Fact]
    public void First_manager_who_plays_for_coins_joins_the_first_group()
    {
        var day = WaitForFirstDay(glintcoins: FantasyPrizes.Fee);

        JoinFantasyLeagueForCoins();
        Driver.See("You're now playing for Glintcoins.");
        Driver.Tap("Rankings");
        Driver.Tap("Your group");

        Assert.Equal(1, League.SquadOf(Manager, day)!.Group);
        int lastManagerId = League.RankSquads(day, inGroup: 1)[^1].ManagerId;
        Driver.See(World.Managers[lastManagerId].Name);
    }

    [Fact]
    public void Playing_for_coins_costs_nothing_until_the_manager_confirms_it()
    {
        WaitForFirstDay(glintcoins: FantasyPrizes.Fee);
        Go(new ToFantasyLeague());

        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("No");

        Driver.See("For 5 Glintcoins");
        Assert.Equal(FantasyPrizes.Fee, Manager.Glintcoins);
    }

    /// <summary>Lets a manager who can't pay the fee try to play for Glintcoins.</summary>
    void TryToPlayForCoins()
    {
        WaitForFirstDay(glintcoins: FantasyPrizes.Fee - 1);
        Go(new ToHome());
        Driver.Tap("World cup");
        Driver.Tap("Your eleven");
        Driver.See("The world cup is on!");
        Driver.Tap("For 5 Glintcoins");
        Driver.See("Not enough Glintcoins");
        Driver.Tap("Not now");
    }

    /// <summary>
    /// The page asks whether the manager wants to play for Glintcoins, which costs a fee, or for reputation.
    /// </summary>
    [Fact]
    public void Manager_without_coins_is_asked_again_on_the_next_visit()
    {
        TryToPlayForCoins();

        Go(new ToFantasyLeague());

        Driver.See("The world cup is on!");
        Driver.Tap("For reputation");
        Driver.See("Begins in");
    }

    /// <summary>
    /// The page asks whether the manager wants to play for Glintcoins, which costs a fee, or for reputation.
    /// </summary>
    [Fact]
    public void Manager_without_coins_is_not_asked_again_when_switching_tabs()
    {
        TryToPlayForCoins();

        Driver.Tap("Rankings");
        Driver.Tap("Your eleven");
        Driver.Settle();

        Driver.DontSee("The world cup is on!");
    }

    /// <summary>Managers can play for reputation or, if they pay a fee, for Glintcoins.</summary>
    [Fact]
    public void Manager_who_plays_for_reputation_needs_coins_to_change_their_mind()
    {
        WaitForFirstDay(glintcoins: FantasyPrizes.Fee - 1);
        JoinFantasyLeague();

        Driver.Tap("Play for Glintcoins");

        Driver.See("Not enough Glintcoins");
    }

    [Fact]
    public void Upcoming_match_day_is_never_shown_as_missed_while_the_eleven_loads()
    {
        WaitForFirstDay();
        JoinFantasyLeague();

        // the page can be seen for up to a second before each of the server's responses arrives
        Driver.MaxPendingSeconds = 1;
        Go(new ToFantasyLeague());

        SeeWithoutEverSeeing("Begins in", unwanted: "You didn't pick an eleven");
    }

    void SeeWithoutEverSeeing(string text, string unwanted) =>
        Driver.WaitUntil(() =>
        {
            Assert.False(Driver.Shows(unwanted));
            return Driver.Shows(text);
        });

    [Fact]
    public void Choice_of_fantasy_players_begins_with_the_best_of_all_clubs()
    {
        var day = WaitForFirstDay();
        JoinFantasyLeague();

        Driver.Tap("Choose eleven");

        Driver.See(League.BestOf(day)[0].Name);
    }

    [Fact]
    public void Fantasy_players_of_a_club_can_be_listed_by_role()
    {
        var firstClub = League.ClubsOf(WaitForFirstDay())[0];
        JoinFantasyLeague();
        Driver.Tap("Choose eleven");

        ListPlayersOfClub(number: 1);
        Driver.See(firstClub.Name.ToUpperInvariant());
        Driver.Tap("Bowler");

        // of each role, the best players come first
        var bestBowler = League.PlayersOf(firstClub).First(player => !FantasyLeague.IsBatsman(player));
        Driver.See(bestBowler.Name);
    }

    /// <summary>The list shows the players of one club and one role: at first the batsmen, or else the bowlers.</summary>
    [Fact]
    public void Choosing_another_club_changes_the_list_from_bowlers_back_to_batsmen()
    {
        var secondClub = League.ClubsOf(WaitForFirstDay())[1];
        JoinFantasyLeague();
        Driver.Tap("Choose eleven");
        ListPlayersOfClub(number: 1);
        Driver.Tap("Bowler");

        ListPlayersOfClub(number: 2);

        var bestBatsman = League.PlayersOf(secondClub).First(FantasyLeague.IsBatsman);
        Driver.See(bestBatsman.Name);
    }

    /// <summary>The captain's points count twice. The manager can choose another player later.</summary>
    [Fact]
    public void First_player_of_a_fantasy_eleven_becomes_its_captain()
    {
        var day = WaitForFirstDay();
        var bestPlayer = League.BestOf(day)[0];
        JoinFantasyLeague();

        Driver.Tap("Choose eleven");
        Driver.Tap(bestPlayer.Name);
        Driver.Tap("Save 1/11");

        Driver.See("You've chosen 1 of 11 players.");
        Assert.Equal(bestPlayer.Id, League.SquadOf(Manager, day)!.CaptainId);
    }

    /// <summary>One of the chosen players is the captain, whose points count twice.</summary>
    [Fact]
    public void Fantasy_captain_cannot_be_chosen_before_the_players()
    {
        WaitForFirstDay();
        JoinFantasyLeague();

        Driver.Tap("Captain");

        Driver.See("Please select your fantasy squad first");
    }

    /// <summary>Opens the page of a manager who has chosen one player so far.</summary>
    void OpenElevenWithOnePlayer()
    {
        var day = WaitForFirstDay();
        JoinFantasyLeague();
        ChangeWorld(() => League.ChoosePlayers(Manager, day, [League.BestOf(day)[0].Id]));
        Go(new ToFantasyLeague());
        // his photo moves to its place
        Driver.WaitUntil(() => FindPhoto() is { } photo && photo.Offset == default);
    }

    /// <summary>Returns the photo of the only chosen player, or null while the page is loading.</summary>
    PhotoSlot? FindPhoto() =>
        Driver
            .Screen.DescendantsAndSelf()
            .OfType<PhotoSlot>()
            .SingleOrDefault(slot => slot is { IsVisible: true, Player: not null });

    [Fact]
    public void Pressing_a_fantasy_player_opens_his_page()
    {
        OpenElevenWithOnePlayer();

        Driver.Tap(FindPhoto()!);
        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer);

        GoBack();
        Driver.WaitUntil(() => Game.Page!.Route is ToFantasyLeague);
    }

    [Fact]
    public void Fantasy_captain_can_be_chosen_even_if_the_page_is_updated_meanwhile()
    {
        OpenElevenWithOnePlayer();
        Driver.Tap("Captain");

        // any change to the manager updates the open page
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation++);
        Driver.Settle();
        Driver.Tap(FindPhoto()!);

        Driver.See("His points count twice.");
    }

    [Fact]
    public void Escape_cancels_the_choice_of_a_fantasy_captain_without_leaving_the_page()
    {
        OpenElevenWithOnePlayer();
        Driver.Tap("Captain");

        Driver.Press(Key.Escape);

        // pressing the player no longer makes him captain
        Driver.Tap(FindPhoto()!);
        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer);
    }

    /// <summary>Selects a player, but tries to save him only when the match day has begun.</summary>
    void SaveFantasyElevenTooLate()
    {
        var day = WaitForFirstDay();
        JoinFantasyLeague();
        Driver.Tap("Choose eleven");
        Driver.Tap(League.BestOf(day)[0].Name);
        Driver.See("Save 1/11");
        AdvanceWorldUntil(() => !League.IsOpen(day));
        Driver.Wait(2);
        Driver.Tap("Save 1/11");
        Driver.See("This match day has begun.");
    }

    [Fact]
    public void Fantasy_eleven_that_is_saved_too_late_stays_on_the_screen()
    {
        SaveFantasyElevenTooLate();

        Driver.See("Save 1/11");
    }

    /// <summary>The server has refused to save the eleven, because the match day has begun.</summary>
    [Fact]
    public void Unsaved_fantasy_eleven_stays_open_if_the_manager_wants_to_keep_it()
    {
        SaveFantasyElevenTooLate();

        Driver.Press(Key.Escape);
        Driver.See("Discard your changes?");
        Driver.Tap("No");

        Driver.DontSee("Discard your changes?");
        Driver.See("Save 1/11");
    }

    /// <summary>The server has refused to save the eleven, because the match day has begun.</summary>
    [Fact]
    public void Unsaved_fantasy_eleven_closes_if_the_manager_discards_it()
    {
        SaveFantasyElevenTooLate();

        Driver.Tap(SquadPopup.CloseButton);
        Driver.See("Discard your changes?");
        Driver.Tap("Yes");

        Driver.DontSee("Save 1/11");
    }

    [Fact]
    public void News_about_a_match_day_leads_to_its_points()
    {
        PlayFirstDay();
        var news = World.Notices.NoticesOf(Manager).Single(notice => notice.Page == PageNames.FantasyDay);
        ClosePopups();
        Go(new ToNotifications());

        Driver.Tap(news.Message);

        Driver.See("Next match day"); // a button on the page of the match day
        Driver.See("points");
    }

    [Fact]
    public void Points_of_a_match_day_lead_to_the_choice_for_the_next_one()
    {
        var day = PlayFirstDay();
        Go(new ToFantasyDay(day.Id));
        Driver.See("points");

        Driver.Tap("Next match day");

        Driver.See("Choose eleven");
    }

    /// <summary>Chooses a player for the first match day, and waits for its start.</summary>
    FantasyDay BeginFirstDay()
    {
        var day = WaitForFirstDay();
        JoinFantasyLeague();
        ChangeWorld(() => League.ChoosePlayers(Manager, day, [League.BestOf(day)[0].Id]));
        AdvanceWorldUntil(() => !League.IsOpen(day));
        return day;
    }

    /// <summary>Chooses a player for the first match day, and waits for its end.</summary>
    FantasyDay PlayFirstDay()
    {
        var day = BeginFirstDay();
        AdvanceWorldUntil(() => day.IsOver);
        Go(new ToHome());
        return day;
    }

    /// <summary>
    /// Opens the page for the first time, and pays the fee to play for Glintcoins instead of reputation.
    /// </summary>
    void JoinFantasyLeagueForCoins()
    {
        Go(new ToFantasyLeague());
        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("Yes");
    }

    /// <summary>The page has a ranking for the match day, which is shown first, and one for the whole cup.</summary>
    [Fact]
    public void Selected_fantasy_ranking_is_still_selected_after_visiting_a_manager()
    {
        BeginFirstDay();
        OpenRankings();
        Assert.Equal("Match day", GetSelectedRanking());

        SelectRanking("World cup");
        VisitBestManager();

        Assert.Equal("World cup", GetSelectedRanking());
    }

    FantasyRankings Rankings => Driver.Screen.FindDeep<FantasyRankings>(rankings => rankings.IsVisible)!;

    void OpenRankings()
    {
        Driver.Tap("Rankings");
        Driver.WaitUntil(() => Rankings.FindDeep<Toggle>() != null);
    }

    void SelectRanking(string name) => Driver.Tap(Rankings.FindDeep<Toggle>(ranking => ranking.Name == name)!);

    string GetSelectedRanking() => Rankings.FindDeep<Toggle>(ranking => ranking.IsOn)!.Name;

    /// <summary>Opens the page of the first manager in the ranking, and goes back.</summary>
    void VisitBestManager()
    {
        int managerId = League.RankSquads(League.Days[0])[0].ManagerId;
        Driver.Tap(World.Managers[managerId].Name, until: "Trophies");
        GoBack();
        Driver.Settle();
    }
}
