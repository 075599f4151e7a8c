using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests training, the gym and the coach together: how new managers are guided, and that all pages show the same
/// progress.
/// </summary>
public sealed class PlayerDevelopmentTests : ClubTests
{
    /// <summary>The club's next matches in its league, the next one first.</summary>
    List<ClubMatch> LeagueMatches =>
        ReadWorld(() =>
            World
                .MatchesOf(OwnClub.Id)
                .Where(match => match.LeagueId != 0 && match.Status == MatchStatus.Future)
                .OrderBy(match => match.StartsAt)
                .ToList()
        );

    int CoachCardCount => ReadWorld(() => World.CoachCards.CardsOf(Manager).Count);

    /// <summary>The training for the club's next match.</summary>
    MatchTraining Training => ReadWorld(() => World.MatchTrainingsOf[OwnClub.Id].Single());

    string GetOpponentName(ClubMatch match) => World.Clubs[match.OpponentOf(OwnClub.Id)].Name;

    /// <summary>Opens a page, and closes the popups that explain it.</summary>
    T Open<T>(Route route)
        where T : Node, ILoaded
    {
        Go(route);
        Driver.WaitUntil(() => FindPage() is { Part.HasContents: true });
        var page = FindPage()!;
        Driver.Settle();
        foreach (var popup in Game.PopupLayer.Children.Where(popup => popup != page).ToList())
            popup.Destroy();
        return page;

        T? FindPage() => Driver.Screen.DescendantsAndSelf().OfType<T>().LastOrDefault(view => view.IsVisible);
    }

    /// <summary>Waits until a popup shows a node of type <typeparamref name="T"/>, and returns the node.</summary>
    T WaitForPopupNode<T>(Func<T, bool>? condition = null)
        where T : Node
    {
        Driver.WaitUntil(() => FindNode() != null);
        return FindNode()!;

        T? FindNode() => Game.PopupLayer.FindDeep<T>(node => node.IsVisible && condition?.Invoke(node) != false);
    }

    /// <summary>Trains the three players who can train for the next match, as the guide tells new managers.</summary>
    /// <param name="secondsPerReport">How long the manager looks at the report on each player's training.</param>
    void FollowTrainingGuide(int secondsPerReport = 10)
    {
        JoinLeague();
        Go(new ToTraining());
        Driver.See("Let's improve a player's batting skills.");
        Driver.See("Who trains first?");
        Driver.Press(Key.Enter);
        Driver.Tap("Train");
        Driver.Tap("Great!");
        foreach (string playersLeft in new[] { "Choose 2 players", "Choose one player" })
        {
            Driver.See(playersLeft);
            Driver.Tap(Driver.Screen.FindDeep<TrainingView>()!.Players[0]!.MainTrainButton);
            Driver.See("Great!");
            AdvanceTime(secondsPerReport);
            Driver.Tap("Great!");
        }
        Driver.See("Let's set the line-up for the league match");
    }

    /// <summary>Three players can train for each match, and the guide shows a new manager how.</summary>
    [Fact]
    public void Training_guide_leads_from_the_first_training_to_the_lineup()
    {
        FollowTrainingGuide();
        Assert.Equal(3, Training.Trained.Count);

        Driver.Press(Key.Enter); // closes the guide's advice
        Driver.Tap("SET LINE-UP");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() != null);
    }

    /// <summary>The countdown appears after the reports on the training, which the manager reads for a while.</summary>
    [Fact]
    public void Countdown_to_the_match_is_right_even_if_the_training_reports_were_read_slowly()
    {
        const int Tolerance = 5;
        FollowTrainingGuide(secondsPerReport: 10);

        int shownSeconds = Driver.Screen.FindDeep<PreparationView>()!.Timer.TimeLeft;

        int secondsToMatch = World.Clock.SecondsTo(LeagueMatches[0].StartsAt);
        Assert.InRange(shownSeconds, secondsToMatch - Tolerance, secondsToMatch + Tolerance);
    }

    /// <summary>Players' pages and tips after a defeat lead to the training of a certain player.</summary>
    [Fact]
    public void Training_opened_for_a_bowler_proposes_bowling()
    {
        JoinLeague();
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);
        var bowler = World.PlayersOf(OwnClub).MaxBy(Ratings.Bowling)!;

        Go(new ToTraining(bowler.Id));

        Driver.See(bowler.Spins ? "Bowling Spin" : "Bowling Seam");
    }

    /// <summary>
    /// Members can choose today who will train for a later match. Opens the page on which they do that, for the match
    /// after the next.
    /// </summary>
    TrainingView OpenSchedule()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
            // the first training is simpler
            Manager.Training.HasBegun = true;
        });
        var page = Open<TrainingView>(new ToTraining());
        Driver.Tap(page.Match);
        Driver.Tap(GetOpponentName(LeagueMatches[1]));
        Driver.See("Schedule 0 of 3");
        return page;
    }

    [Fact]
    public void Training_is_scheduled_for_the_selected_match_and_players()
    {
        var page = OpenSchedule();
        Driver.Tap(page.Players[0]!.SelectionBox);
        Driver.Tap(page.Players[1]!.SelectionBox);

        Driver.Tap("Schedule 2 of 3");
        Driver.See("2 of 3 scheduled");

        var selectedMatch = LeagueMatches[1]; // the schedule is open for the match after the next
        var training = World.Trainings.TrainingFor(OwnClub.Id, selectedMatch.Id)!;
        Assert.Equal(2, training.Scheduled.Count);
    }

    [Fact]
    public void Training_cannot_be_scheduled_without_players()
    {
        var page = OpenSchedule();

        Driver.Tap(page.ScheduleButton);

        Driver.See("First choose who will train.");
    }

    [Fact]
    public void No_more_than_three_players_can_train_for_a_match()
    {
        var page = OpenSchedule();

        for (int i = 0; i < 4; i++)
            Driver.Tap(page.Players[i]!.SelectionBox);

        Driver.See("Player limit reached.");
        Driver.See("Schedule 3 of 3");
    }

    /// <summary>Chooses who will train for the match that the page is about.</summary>
    void Schedule(TrainingView page, int playerCount)
    {
        for (int i = 0; i < playerCount; i++)
            Driver.Tap(page.Players[i]!.SelectionBox);
        Driver.Tap($"Schedule {playerCount} of 3");
        Driver.See($"{playerCount} of 3 scheduled");
    }

    /// <summary>Players train batting in general, unless they get a focus of their own, such as seam bowlers.</summary>
    [Fact]
    public void Players_can_train_different_skills_with_an_individual_focus()
    {
        var page = OpenSchedule();
        Driver.Tap("Change");
        Driver.Tap("Individual Batting");

        SetFocus(page.Players[0]!, "Seam");
        Schedule(page, playerCount: 2);

        Assert.Equal([TrainingCodes.BattingSeam, TrainingCodes.Batting], GetScheduledTrainings());
    }

    void SetFocus(TraineeRow player, string focus)
    {
        Driver.WaitUntil(() => player.FocusPicker.IsVisible);
        Driver.Tap(player.FocusPicker.FindDeep<Toggle>(choice => choice.Name == focus)!);
    }

    /// <summary>The trainings for the match after the next, for which the schedule is open.</summary>
    IEnumerable<int> GetScheduledTrainings() =>
        World.Trainings.TrainingFor(OwnClub.Id, LeagueMatches[1].Id)!.Scheduled.Select(training => training.Code);

    /// <summary>Opens the popup that shows, after a training, how well the club is prepared for a match.</summary>
    void ShowPreparation(int matchId)
    {
        Go(new ToTraining());
        var preparation = new MatchPreparation
        {
            Progress = .66f,
            MatchId = matchId,
            SecondsUntilMatch = 60,
        };
        Game.ShowPreparation(new() { Preparation = preparation }, PreparationTask.Training, isNew: false);
    }

    [Fact]
    public void Ready_to_play_button_opens_the_prepared_match()
    {
        JoinLeague();
        ClosePopups();
        int matchId = LeagueMatches[0].Id;
        ShowPreparation(matchId);

        Driver.Tap("Ready to play");

        Driver.WaitUntil(() => Game.Page!.Route == new ToMatch(matchId));
    }

    [Fact]
    public void Open_training_page_moves_on_to_the_next_match()
    {
        JoinLeague();
        var (firstMatch, secondMatch) = (LeagueMatches[0], LeagueMatches[1]);
        var page = Open<TrainingView>(new ToTraining());
        Assert.True(IsAbout(firstMatch));

        AdvanceTime(World.Clock.SecondsTo(firstMatch.StartsAt) + 5, step: 5);

        Driver.WaitUntil(() => IsAbout(secondMatch));

        bool IsAbout(ClubMatch match) =>
            page.Match.FindDeep<Label>(label => label.Text == $"Against {GetOpponentName(match)}") != null;
    }

    /// <summary>
    /// Gives a new manager some coach cards, which improve players, and opens the page that explains them.
    /// </summary>
    PersonalCoachView OpenCoachWithGuide(int cardCount = 8)
    {
        ChangeWorld(() =>
        {
            foreach (var card in World.CoachCards.CardsOf(Manager).ToList())
                World.CoachCardTable.Remove(card);
            for (int i = 0; i < cardCount; i++)
                World.CoachCards.Draw(Manager, level: 1);
        });
        Go(new ToPersonalCoach());
        Driver.See("Let's make this player better!");
        Driver.Press(Key.Enter);
        Driver.See("Press the cards you'd like to use.");
        return Driver.Screen.FindDeep<PersonalCoachView>()!;
    }

    /// <summary>Coach cards improve a player, and each can be used once.</summary>
    [Fact]
    public void Coach_guide_leads_through_the_first_upgrade_and_on_to_a_league()
    {
        var page = OpenCoachWithGuide(cardCount: 8);

        Driver.Tap(page.Cards.First());
        Driver.Tap("Upgrade");
        Driver.Tap("Great!");
        Driver.See("Let's join a league");
        Assert.Equal(7, CoachCardCount);

        Driver.Tap("Let's go!");
        Driver.See("the Vantrel Premier League champions"); // they welcome the manager to the first league
    }

    [Fact]
    public void Explanation_of_the_coach_cards_stays_when_the_page_is_updated()
    {
        const string Explanation = "Press the cards you'd like to use.";
        var page = OpenCoachWithGuide();
        Driver.See(Explanation);
        var cardBefore = page.Cards.First().Card;

        // any change to the club updates the open page
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += 1_000);
        WaitForPush(() => page.Cards.First().Card != cardBefore);

        Driver.See(Explanation);
    }

    /// <summary>Gives the manager a weak and a strong fielding card, and opens the inventory of the coach.</summary>
    void OpenInventoryWithTwoFieldingCards()
    {
        ChangeWorld(() =>
        {
            foreach (int level in new[] { 1, 5 })
                World.CoachCardTable.Add(
                    new()
                    {
                        ManagerId = Manager.Id,
                        SkillType = SkillKey.Fielding,
                        Type = SkillKey.Fielding,
                        Level = level,
                    }
                );
        });
        Driver.Tap(Open<PersonalCoachView>(new ToPersonalCoach()).InventoryButton);
    }

    /// <summary>The title of the list of players who can get a card.</summary>
    const string TitleOfPlayers = "Who gets it?";

    void TapStrongFieldingCard() =>
        Driver.Tap(WaitForPopupNode<CoachCardTile>(tile => tile.Card is { SkillKey: SkillKey.Fielding, Level: 5 }));

    /// <summary>A press on a card opens the list of the players who can get it.</summary>
    [Fact]
    public void Coach_card_can_be_chosen_again_after_leaving_the_list_of_players()
    {
        OpenInventoryWithTwoFieldingCards();
        TapStrongFieldingCard();
        Driver.See(TitleOfPlayers);

        Driver.Press(Key.Escape);
        Driver.DontSee(TitleOfPlayers);

        TapStrongFieldingCard();
        Driver.See(TitleOfPlayers);
    }

    /// <summary>Chooses the strong card in the inventory, and the first player who can get it.</summary>
    SkillCoachView ChooseStrongFieldingCard()
    {
        OpenInventoryWithTwoFieldingCards();
        TapStrongFieldingCard();
        Driver.See(TitleOfPlayers);
        Driver.Tap(WaitForPopupNode<CoachPlayerRow>());
        var popup = WaitForPopupNode<SkillCoachView>();
        Driver.WaitUntil(() => popup.Part.HasContents);
        return popup;
    }

    [Fact]
    public void Coach_card_chosen_in_the_inventory_is_selected_for_the_player()
    {
        var popup = ChooseStrongFieldingCard();

        Assert.Equal(5, Assert.Single(popup.Cards, tile => tile.IsSelected).Card.Level);
    }

    /// <summary>The manager has a strong and a weak card for fielding, and each can be used once.</summary>
    [Fact]
    public void Coach_button_uses_no_further_card_that_the_manager_has_not_selected()
    {
        var popup = ChooseStrongFieldingCard();
        UseSelectedCard(popup);

        Driver.Tap(popup.TrainButton);

        Driver.See("Apply at least one card to proceed!");
    }

    /// <summary>The manager has a strong and a weak card for fielding, and each can be used once.</summary>
    [Fact]
    public void Player_can_get_a_second_coach_card_after_the_first()
    {
        var popup = ChooseStrongFieldingCard();
        UseSelectedCard(popup);

        var weakCard = Assert.Single(popup.Cards);
        Driver.Tap(weakCard);
        Driver.Tap(popup.TrainButton);

        Driver.See("Sorry, you don't have any Fielding cards");
        var cardsLeft = ReadWorld(() => World.CoachCards.CardsOf(Manager));
        Assert.DoesNotContain(cardsLeft, card => card.SkillType == SkillKey.Fielding);
    }

    [Fact]
    public void Player_at_the_highest_level_is_not_said_to_need_more_coach_cards()
    {
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).Fielding = SkillScale.Max * SkillPoints.PerLevel - 1;
        });

        UseSelectedCard(ChooseStrongFieldingCard());

        Driver.See("has reached the personal coach card limit for Fielding");
    }

    void UseSelectedCard(SkillCoachView popup)
    {
        Driver.Tap(popup.TrainButton);
        Driver.See("1 of "); // cards used this season
    }

    /// <summary>Prepares the club so that its players can train, go to the gym and get coach cards.</summary>
    void PrepareDevelopment()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        ChangeWorld(() =>
        {
            // the first training is simpler
            World.Managers.Edit(Manager).Training.HasBegun = true;
            for (int i = 0; i < 30; i++)
                World.CoachCards.Draw(Manager, level: 1);
            // the players are close to the next fitness level, and their names are short enough to be shown in full
            foreach (var player in World.PlayersOf(OwnClub))
            {
                World.Cricketers.Edit(player).Fitness = 2900;
                player.Name = player.Name[..Math.Min(player.Name.Length, player.Name.IndexOf(' ') + 9)];
            }
        });
    }

    [Fact]
    public void All_pages_show_the_same_ratings_after_training()
    {
        PrepareDevelopment();

        TrainThreePlayers();

        foreach (var training in Training.Trained)
            AssertAllPagesAgreeOn(training.PlayerId);
    }

    [Fact]
    public void All_pages_show_a_players_new_ratings_after_gym_sessions()
    {
        PrepareDevelopment();
        int playerId = OwnClub.PlayerIds[0];
        var ratingsBefore = ReadRatingsOnProfile(playerId);

        GiveGymSessions(playerId, count: 5);

        // the last sessions are reported when the manager leaves the gym. The next page may load before they count, and
        // is then updated
        var profile = Open<ModernPlayerView>(new ToPlayer(playerId));
        WaitForPush(() => !ReadFigures(profile).SequenceEqual(ratingsBefore));
        AssertAllPagesAgreeOn(playerId);
    }

    [Fact]
    public void All_pages_show_the_same_ratings_after_coaching()
    {
        PrepareDevelopment();
        int playerId = OwnClub.PlayerIds[0];

        UseCoachCards(playerId, count: 4);

        AssertAllPagesAgreeOn(playerId);
    }

    /// <summary>
    /// Checks that the squad, the line-up and the match show the same ratings as the player's own page.
    /// </summary>
    void AssertAllPagesAgreeOn(int playerId)
    {
        var ratings = ReadRatingsOnProfile(playerId);
        string bestStars = ratings[0];
        string name = World.Cricketers[playerId].Name;
        string lastName = Player.GetLastName(name);
        int matchId = LeagueMatches[0].Id;

        AssertSquadCardShows(name, ratings);

        var lineup = Open<LineupView>(new ToLineup(matchId));
        Assert.Equal(bestStars, ReadTextAfter(lastName));
        lineup.ClosePopup();

        Open<UpcomingMatchView>(new ToMatch(matchId));
        Driver.ScrollTo(lastName);
        Assert.Equal(bestStars, ReadTextAfter(lastName));
    }

    void TrainThreePlayers()
    {
        var training = Open<TrainingView>(new ToTraining());
        foreach (string playersLeft in new[] { "Choose 3 players", "Choose 2 players" })
        {
            Driver.See(playersLeft);
            Driver.Tap(training.Players[0]!.MainTrainButton);
            Driver.Tap("Great!");
        }
        Driver.See("Choose one player");
        Driver.Tap(training.Players[0]!.MainTrainButton);
        Driver.See("Great!");
    }

    /// <summary>After the last training, a summary shows how well the club is prepared for the match.</summary>
    [Fact]
    public void Summary_of_the_preparation_waits_until_the_manager_returns_to_the_training()
    {
        PrepareDevelopment();
        TrainThreePlayers();

        Go(new ToSettings());
        Driver.Settle();
        Driver.DontSee("Match preparation");

        Game.Frame!.OnBack();
        Driver.See("Match preparation");
    }

    void GiveGymSessions(int playerId, int count)
    {
        var gym = Open<GymView>(new ToGym());
        Driver.Tap(gym.FindDeep<GymPlayerTile>(tile => tile.Player.Id == playerId)!);
        for (int i = 0; i < count; i++)
            gym.SessionButton.Pressed!();
    }

    void UseCoachCards(int playerId, int count)
    {
        var coach = Open<PersonalCoachView>(new ToPersonalCoach(playerId));
        foreach (var tile in coach.Cards.Where(tile => tile.Card.CanBeUsed).Take(count))
            tile.Pressed!();
        int cardsBefore = CoachCardCount;
        Driver.Tap("Upgrade");
        Driver.Tap("Great!");
        Assert.Equal(cardsBefore - count, CoachCardCount);
    }

    /// <summary>
    /// Checks the player's card on the squad page. It shows seven figures: the player's number, his skill index, and
    /// the five ratings that his own page shows too.
    /// </summary>
    void AssertSquadCardShows(string name, List<string> ratingsOnProfile)
    {
        var squad = Open<SquadView>(new ToSquad());
        Driver.ScrollTo(name);
        Driver.Screen.Focus.MoveTo(FindCard());
        Driver.Settle();
        var figures = ReadFigures(FindCard());
        Assert.Equal(7, figures.Count);
        Assert.InRange(figures.Count(ratingsOnProfile.Contains), 5, 7);
        Assert.Equal(ratingsOnProfile[0], ReadTextAfter(Player.GetLastName(name)));

        // only this page is searched, as the previous one may still show cards of other players
        SquadCard FindCard() =>
            squad.FindDeep<SquadCard>(card => card.FindDeep<Label>(label => label.Text == name) != null)!;
    }

    /// <summary>
    /// Returns the stars and levels that the player's own page shows, starting with the stars for his best skill.
    /// </summary>
    List<string> ReadRatingsOnProfile(int playerId) => ReadFigures(Open<ModernPlayerView>(new ToPlayer(playerId)));

    /// <summary>Returns the numbers and the names of levels in a part of the screen.</summary>
    List<string> ReadFigures(Node part)
    {
        return ReadTexts(part).FindAll(text => float.TryParse(text, out _) || IsSkillLevel(text) || IsFormLevel(text));

        static bool IsSkillLevel(string text) => SkillScale.GetName(SkillScale.LevelNumberOf(text)) == text;

        static bool IsFormLevel(string text) => FormScale.Levels.Any(level => level.Name == text);
    }

    List<string> ReadTexts(Node part) =>
        [
            .. ScreenText
                .ReadAll(Driver.Screen)
                .Where(text => part.ScreenArea.Contains(text.Area.MidX, text.Area.MidY))
                .Select(text => text.Text),
        ];

    /// <summary>Returns the text that follows a player's name on the topmost page.</summary>
    string ReadTextAfter(string lastName)
    {
        var texts = ReadTexts(Driver.Screen);
        return texts[texts.FindLastIndex(text => text.EndsWith(lastName)) + 1];
    }

    [Fact]
    public void Player_page_left_before_the_academy_opened_shows_traits_on_return()
    {
        JoinLeague();
        Go(new ToPlayer(OwnClub.PlayerIds[0], OpenAcademyPage: true));
        Driver.See("The Elite Academy is unlocked at level 7");

        Go(new ToSettings());
        UnlockFeature(Feature.EliteAcademy);
        Game.Frame!.OnBack();

        // one of the traits that players can learn at the academy
        Driver.See("Opener");
        Driver.DontSee("The Elite Academy is unlocked at level 7");
    }
}
