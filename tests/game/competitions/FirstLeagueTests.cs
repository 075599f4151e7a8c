using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests how new managers are guided to their first league, and what they learn about leagues.</summary>
public sealed class FirstLeagueTests : ClubTests
{
    const string LeagueAdvice = "Our ultimate goal is to win the league";

    /// <summary>
    /// Opens the home page of a manager who has just finished the tutorial. They have no league yet, so a guide shows
    /// them what to do next.
    /// </summary>
    void OpenHomeWithGuide()
    {
        Game.Preferences.HasJoinedLeague = false;
        Go(new ToHome(IsFromTutorial: true));
    }

    void RecordFirstMatch() => ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Matches = 1);

    /// <summary>Reaches the first daily goal in the first match. The manager can then collect a reward.</summary>
    void EarnRewardInFirstMatch()
    {
        RecordFirstMatch();
        ChangeWorld(() => World.Actions.Record(Manager, Actions.Run, 60));
    }

    /// <summary>Closes celebrations, which come before any advice, until the condition is met.</summary>
    void CloseCelebrationsUntil(Func<bool> condition) =>
        Driver.WaitUntil(() =>
        {
            if (Game.IsCelebrating)
                Driver.Press(Key.Enter);
            return condition();
        });

    /// <summary>Presses "Join a league", which leads to a page with the button "Join league".</summary>
    void OpenPageToJoinLeague() => Driver.Tap("Join a league", until: "Join league");

    [Fact]
    public void Joining_a_league_welcomes_the_manager_and_leads_to_the_first_lineup()
    {
        OpenPageToJoinLeague();
        Driver.Tap("Join league");

        Driver.See("We've joined a league");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AdvicePopup>() != null);
        Driver.Tap("Set line-up");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    /// <summary>The league page shows a new manager the league in which the club would play.</summary>
    [Fact]
    public void Manager_who_does_not_want_to_join_a_league_returns_to_the_league_page()
    {
        Go(new ToLeague());
        Driver.See("Our league consists of 7 other teams");
        OpenPageToJoinLeague();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page is LeagueController);
        Assert.Equal(0, OwnClub.LeagueId);
    }

    /// <summary>New clubs play in smaller leagues until they reach Division VII.</summary>
    [Fact]
    public void First_visit_to_a_division_explains_its_leagues_and_how_to_move()
    {
        JoinDivision();

        Go(new ToLeague());

        Driver.See("The competition is getting fierce!");
        Driver.Press(Key.Enter);
        Driver.See("move to another league");
    }

    /// <summary>Gives the club a place in a division, of which the game learns on the home page.</summary>
    void JoinDivision()
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        Go(new ToHome());
        Driver.Wait(2);
    }

    /// <summary>Opens the search for leagues on the page of the club's own league.</summary>
    void OpenLeagueSearch()
    {
        JoinDivision();
        Game.SeenHints.Add(LeagueLessons.LastDivision.Key);
        Game.SeenHints.Add(LeagueLessons.OtherLeagues.Key);
        Go(new ToLeague());
        Driver.ScrollTo("Other leagues");
        Driver.Tap("Other leagues");
        Driver.See("Which one do you want to see?");
    }

    [Theory]
    [InlineData("VII.4", "League VII.4")]
    [InlineData("6", "League VI.1")] // the first league of the sixth division
    public void Other_league_is_found_by_its_name_or_division(string searchText, string league)
    {
        OpenLeagueSearch();

        Driver.Type(searchText);
        Driver.Press(Key.Enter);

        Driver.See(league);
    }

    [Fact]
    public void Mistyped_name_of_a_league_can_be_corrected()
    {
        OpenLeagueSearch();
        Driver.Press(Key.Enter);
        Driver.See("Type a league's name");
        Driver.Type("VII.44");
        Driver.Press(Key.Enter);
        Driver.See("There is no such league");

        Driver.Press(Key.Backspace);
        Driver.Press(Key.Enter);

        Driver.See("League VII.4");
        Driver.DontSee("There is no such league");
    }

    [Fact]
    public void Escape_leads_from_another_league_back_to_the_clubs_own()
    {
        OpenLeagueSearch();
        Driver.Type("VII.4");
        Driver.Press(Key.Enter);
        Driver.See("League VII.4");

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page!.Route is ToLeague { Id: 0 });
    }

    /// <summary>
    /// A club loses its place in the league if its manager is away for long. When they come back, the league page
    /// offers the place again.
    /// </summary>
    void LoseLeaguePlace()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).HasLostPlace = true);
        Go(new ToHome());
    }

    [Fact]
    public void Club_that_lost_its_league_place_can_return_with_one_press()
    {
        LoseLeaguePlace();
        Go(new ToLeague());

        Driver.See("Our old place");
        Driver.Tap("Rejoin the league");

        // the page explains the division as soon as the club has a place there
        Driver.See("The competition is getting fierce!");
        Assert.Null(Driver.Screen.FindDeep<ReclaimLeaguePopup>());
    }

    /// <summary>Without a league, the page has nothing else to show.</summary>
    [Fact]
    public void Declining_to_return_to_the_old_league_leaves_the_league_page()
    {
        LoseLeaguePlace();
        Go(new ToLeague());
        Driver.See("Our old place");

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
    }

    [Fact]
    public void Update_of_the_league_page_does_not_offer_the_old_place_twice()
    {
        LoseLeaguePlace();
        Go(new ToLeague());
        Driver.See("Our old place");

        // any change to the manager updates the open page
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins++);
        Driver.Wait(3);

        Assert.Single(Driver.Screen.DescendantsAndSelf().OfType<ReclaimLeaguePopup>());
    }

    [Fact]
    public void New_manager_is_first_guided_to_a_match()
    {
        OpenHomeWithGuide();
        Driver.WaitUntil(() => Game.SeenHints.Has(HomeLessons.FirstMatch.Key));

        Driver.Tap("Play now");

        Driver.WaitUntil(() => Game.Page?.Route is ToFiveOverLadder);
    }

    /// <summary>Follows the guide after a first match that has earned a reward.</summary>
    void FollowGuideToReward()
    {
        EarnRewardInFirstMatch();
        OpenHomeWithGuide();
        CloseCelebrationsUntil(() => HasAdvisedToCollectReward);
        Driver.Tap("To do");
        Driver.See("Daily goals");
    }

    bool HasAdvisedToCollectReward => Game.SeenHints.Has(HomeLessons.FirstGoals.Key);

    [Fact]
    public void Guide_leads_from_the_first_match_to_its_reward_and_then_to_a_league()
    {
        FollowGuideToReward();
        CloseListOfRewards();

        OpenHomeWithGuide();

        Driver.See(LeagueAdvice);
    }

    /// <summary>Closes the list of daily goals, to which the guide has led, and what explains it.</summary>
    void CloseListOfRewards()
    {
        foreach (var popup in Driver.Screen.DescendantsAndSelf().OfType<Popup>().ToList())
            popup.ClosePopup();
    }

    /// <summary>
    /// The guide waits until there is no more news, so the manager can collect the reward before that.
    /// </summary>
    void CollectRewardBeforeGuideBegins()
    {
        CloseCelebrationsUntil(() => !Game.HasNews && CanCollectReward());
        Game.FindDeep<MyTasksPanel>()!.Rows[0].CollectButton.Press();

        bool CanCollectReward() => Game.FindDeep<MyTasksPanel>() is { Rows: [{ CollectButton.Active: true }, ..] };
    }

    /// <summary>After the first match, the guide first leads to the reward, and then to a league.</summary>
    [Fact]
    public void Guide_leads_straight_to_a_league_if_the_reward_is_already_collected()
    {
        EarnRewardInFirstMatch();
        OpenHomeWithGuide();

        CollectRewardBeforeGuideBegins();

        Driver.See(LeagueAdvice);
        Assert.False(HasAdvisedToCollectReward);
    }

    [Fact]
    public void Guide_leads_straight_to_a_league_if_no_reward_was_earned()
    {
        RecordFirstMatch();

        OpenHomeWithGuide();

        WaitForAdvice(LeagueAdvice);
    }

    [Fact]
    public void Guide_repeats_its_advice_if_the_manager_returns_without_a_league()
    {
        RecordFirstMatch();
        OpenHomeWithGuide();
        WaitForAdvice(LeagueAdvice);
        Driver.Tap("Join a league");
        Driver.WaitUntil(() => Game.Page is LeagueJoinController);

        Go(new ToHome());

        Driver.See(LeagueAdvice);
    }

    /// <summary>
    /// A key that is pressed twice by mistake goes on by one message, so that the manager misses none.
    /// </summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void Extra_key_press_skips_no_message_of_the_league_champions(Key key)
    {
        Go(new ToLeagueJoin());
        Driver.See("the Vantrel Premier League champions");
        Driver.See("Press to continue");

        PressTwice(key);
        Driver.See("I could use some competition");
        Driver.See("Press to continue");

        PressTwice(key);
        Driver.See("We'll begin the journey to the top");
    }

    void PressTwice(Key key)
    {
        Driver.Press(key);
        Driver.Press(key);
    }

    /// <summary>Unlocks the gym, and makes one of the players tired.</summary>
    void TirePlayer()
    {
        const int TiredFitness = 3900;
        UnlockFeature(Feature.Gym);
        ChangeWorld(() => World.Cricketers.Edit(World.PlayersOf(OwnClub).First()).Fitness = TiredFitness);
    }

    /// <summary>The game has modern and classic pages, and both have the guide.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Guide_points_to_the_gym_when_a_player_is_tired(bool isClassic)
    {
        SwitchLook(isClassic);
        TirePlayer();

        Go(new ToHome());
        WaitForAdvice("Some of our players are tired");
        Driver.Tap("Gym");

        Driver.WaitUntil(() => Game.Page?.Route is ToGym);
    }

    /// <summary>Switches to the modern or the classic pages, for a manager who has already seen the first advice.</summary>
    void SwitchLook(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));
        Game.SeenHints.Add(HomeLessons.FirstMatch.Key);
    }

    void WaitForAdvice(string text) => CloseCelebrationsUntil(() => Driver.Shows(text));
}
