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
    [Fact]
    public void Training_guide_leads_from_the_first_training_to_the_lineup()
    {
        JoinLeague();
        Go(new ToTraining());
        Driver.See("Let's improve a player's batting skills.");
        Driver.See("Who trains first?");
        Driver.Press(Key.Enter);
        Driver.Tap("Train");
        Driver.Tap("Great!");
        foreach (string left in new[] { "Choose 2 players", "Choose one player" })
        {
            Driver.See(left);
            Driver.Tap(Driver.Screen.FindDeep<TrainingView>()!.Players[0]!.MainTrainButton);
            Driver.See("Great!");
            AdvanceTime(10);
            Driver.Tap("Great!");
        }
        Driver.See("Let's set the line-up for the league match");
        // the countdown is right, no matter how long the training reports were open
        lock (World.Gate)
            Assert.InRange(
                Driver.Screen.FindDeep<PreparationView>()!.Timer.TimeLeft
                    - World.Clock.SecondsTo(World.Preparations.NextMatchOf(Manager)!.StartsAt),
                -5,
                5
            );
        Driver.Press(Key.Enter);
        Driver.Tap("SET LINE-UP");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() != null);
        lock (World.Gate)
            Assert.Equal(3, World.MatchTrainingsOf[Manager.ClubId].Single().Trained.Count);
    }

    [Fact]
    public void Member_schedules_training_for_a_later_match_with_a_focus_per_player()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            Manager.MemberUntil = long.MaxValue;
        });
        ClubMatch later;
        lock (World.Gate)
            later = World
                .MatchesOf(Manager.ClubId)
                .Where(match => match.LeagueId != 0)
                .OrderBy(match => match.StartsAt)
                .ElementAt(1);
        var page = Open<TrainingView>(new ToTraining());
        Driver.Tap(page.Match);
        Driver.Tap(World.Clubs[later.OpponentOf(Manager.ClubId)].Name);
        Driver.See("Schedule 0 of 3");
        Driver.Tap(page.ScheduleButton);
        Driver.See("First choose who will train.");
        Driver.Tap("Change");
        Driver.Tap("Individual Batting");
        Driver.WaitUntil(() => page.Players[0]!.FocusPicker.IsVisible);
        Driver.Tap(page.Players[0]!.FocusPicker.Children[1]);
        for (int i = 0; i < 4; i++)
            Driver.Tap(page.Players[i]!.SelectionBox);
        Driver.See("Player limit reached.");
        Driver.Tap("Schedule 3 of 3");
        Driver.WaitUntil(() => World.Trainings.TrainingFor(Manager.ClubId, later.Id) is { Scheduled.Count: 3 });
        Driver.See("3 of 3 scheduled");
        Assert.Equal(
            [5, 7, 7],
            World.Trainings.TrainingFor(Manager.ClubId, later.Id)!.Scheduled.Select(put => put.Code).Order()
        );
    }

    [Fact]
    public void Ready_to_play_button_opens_the_prepared_match()
    {
        JoinLeague();
        ClosePopups();
        int match;
        lock (World.Gate)
            match = World
                .MatchesOf(Manager.ClubId)
                .Where(match => match.LeagueId != 0)
                .MinBy(match => match.StartsAt)!
                .Id;
        Go(new ToTraining());
        var almost = new MatchPreparation
        {
            Progress = .66f,
            MatchId = match,
            SecondsUntilMatch = 60,
        };
        Game.ShowPreparation(new() { Preparation = almost }, PreparationTask.Training, isNew: false);
        Driver.Tap("Ready to play");
        Driver.WaitUntil(() => Game.Page!.Route == new ToMatch(match));
    }

    [Fact]
    public void Open_training_page_moves_on_to_the_next_match()
    {
        JoinLeague();
        ClubMatch[] coming;
        lock (World.Gate)
            coming =
            [
                .. World
                    .MatchesOf(Manager.ClubId)
                    .Where(match => match.LeagueId != 0)
                    .OrderBy(match => match.StartsAt)
                    .Take(2),
            ];
        var page = Open<TrainingView>(new ToTraining());
        Assert.True(IsAgainst(coming[0]));
        AdvanceTime(World.Clock.SecondsTo(coming[0].StartsAt) + 3);
        Driver.WaitUntil(() => IsAgainst(coming[1]));

        bool IsAgainst(ClubMatch match) =>
            page
                .Match.DescendantsAndSelf()
                .OfType<Label>()
                .Any(label => label.Text == $"Against {World.Clubs[match.OpponentOf(Manager.ClubId)].Name}");
    }

    [Fact]
    public void Coach_guide_leads_through_the_first_upgrade_and_on_to_a_league()
    {
        int before;
        lock (World.Gate)
        {
            for (int i = 0; i < 8; i++)
                World.CoachCards.Draw(Manager, 1);
            World.Commit();
            before = World.CoachCards.CardsOf(Manager).Count;
        }
        Go(new ToPersonalCoach());
        Driver.See("Let's make this player better!");
        Driver.Press(Key.Enter);
        Driver.See("Press the cards you'd like to use.");
        var page = Driver.Screen.FindDeep<PersonalCoachView>()!;
        var card = page.Cards.First().Card;
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += 1_000);
        WaitForPush(() => page.Cards.First().Card != card);
        Driver.See("Press the cards you'd like to use.");
        Driver.Tap(page.Cards.First());
        Driver.Tap("Upgrade");
        Driver.Tap("Great!");
        Driver.See("Let's join a league");
        lock (World.Gate)
            Assert.Equal(before - 1, World.CoachCards.CardsOf(Manager).Count);
        Driver.Tap("Let's go!");
        Driver.See("the Vantrel Premier League champions");
    }

    [Fact]
    public void Coach_cards_of_one_skill_can_be_used_from_the_inventory()
    {
        ChangeWorld(() =>
        {
            foreach (int level in new[] { 1, 5 })
                World.CoachCardTable.Add(
                    new()
                    {
                        ManagerId = Manager.Id,
                        SkillType = "fielding",
                        Type = "fielding",
                        Level = level,
                    }
                );
        });
        Driver.Tap(Open<PersonalCoachView>(new ToPersonalCoach()).InventoryButton);
        Driver.Tap(WaitForPopupNode<CoachCardTile>(tile => tile.Card is { SkillKey: "fielding", Level: 5 }));
        Driver.See("Who gets it?");
        Driver.Press(Key.Escape);
        Driver.Tap(WaitForPopupNode<CoachCardTile>(tile => tile.Card is { SkillKey: "fielding", Level: 5 }));
        Driver.See("Who gets it?");
        Driver.Tap(WaitForPopupNode<CoachPlayerRow>());
        var popup = WaitForPopupNode<SkillCoachView>();
        Driver.WaitUntil(() => popup.Part.HasContents);
        Assert.Equal([5], popup.Cards.Where(tile => tile.IsSelected).Select(tile => tile.Card.Level));
        Driver.Tap(popup.TrainButton);
        Driver.See("1 of ");
        Driver.Tap(popup.TrainButton);
        Driver.See("Apply at least one card to proceed!");
        Driver.Tap(Assert.Single(popup.Cards));
        Driver.Tap(popup.TrainButton);
        Driver.See("Sorry, you don't have any Fielding cards");
        lock (World.Gate)
            Assert.DoesNotContain(World.CoachCards.CardsOf(Manager), card => card.SkillType == "fielding");
    }

    /// <summary>Waits until a popup shows a node of type <typeparamref name="T"/>, and returns the node.</summary>
    T WaitForPopupNode<T>(Func<T, bool>? which = null)
        where T : Node
    {
        T? part = null;
        Driver.WaitUntil(() =>
            (
                part = Game
                    .PopupLayer.DescendantsAndSelf()
                    .OfType<T>()
                    .FirstOrDefault(part => part.IsVisible && which?.Invoke(part) != false)
            ) != null
        );
        return part!;
    }

    [Fact]
    public void Player_levels_agree_on_all_pages_after_training_gym_and_coach()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            for (int i = 0; i < 30; i++)
                World.CoachCards.Draw(Manager, 1);
            // the players are close to the next fitness level, and their names are short enough to be shown in full
            foreach (var player in World.PlayersOf(OwnClub))
            {
                World.Cricketers.Edit(player).Fitness = 2900;
                player.Name = player.Name[..Math.Min(player.Name.Length, player.Name.IndexOf(' ') + 9)];
            }
        });
        TrainThree();
        MatchTraining training;
        lock (World.Gate)
            training = World.MatchTrainingsOf[Manager.ClubId].Single();
        var trained = training.Trained.ConvertAll(log => log.PlayerId);
        var before = trained.ConvertAll(RatingsOnProfile);
        WorkOut(trained[..2]);
        UseCards(trained[0], 4);
        var after = trained.ConvertAll(RatingsOnProfile);
        Assert.Equal([false, false, true], before.Zip(after, (then, now) => then.SequenceEqual(now)));

        foreach (var (id, profile) in trained.Zip(after))
        {
            string name = World.Cricketers[id].Name;
            string last = Player.GetLastName(name);
            // only this page is searched, as the previous one may still show cards of other players
            var squad = Open<SquadView>(new ToSquad());
            Driver.ScrollTo(name);
            Driver.Screen.Focus.MoveTo(HisCard());
            Driver.Wait(1);
            var card = Figures(HisCard());
            // 7 figures: the player's number, his skill index, and the 5 levels that his own page shows too
            Assert.Equal(7, card.Count);
            Assert.InRange(card.Count(profile.Contains), 5, 7);
            Assert.Equal(profile[0], TextAfter(last));

            var lineup = Open<LineupView>(new ToLineup(training.MatchId));
            Assert.Equal(profile[0], TextAfter(last));
            lineup.ClosePopup();

            Open<UpcomingMatchView>(new ToMatch(training.MatchId));
            Driver.ScrollTo(last);
            Assert.Equal(profile[0], TextAfter(last));

            SquadCard HisCard() =>
                squad
                    .DescendantsAndSelf()
                    .OfType<SquadCard>()
                    .First(card => card.FindDeep<Label>(label => label.Text == name) != null);
        }
    }

    [Fact]
    public void Player_page_left_before_the_academy_opened_shows_traits_on_return()
    {
        JoinLeague();
        Go(new ToPlayer(OwnClub.PlayerIds[0], OpenAcademyPage: true));
        Driver.See("The Elite Academy is unlocked at level 7");
        Go(new ToSettings());
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9));
        Game.Frame!.OnBack();
        Driver.See("Opener");
        Driver.DontSee("The Elite Academy is unlocked at level 7");
    }

    void TrainThree()
    {
        var training = Open<TrainingView>(new ToTraining());
        foreach (string left in new[] { "Choose 3 players", "Choose 2 players", "Choose one player" })
        {
            Driver.See(left);
            Driver.Tap(training.Players[0]!.MainTrainButton);
            Driver.See("Great!");
            if (left != "Choose one player")
                Driver.Tap("Great!");
        }
        // if the manager leaves the page, the preparation's summary waits until they come back
        Go(new ToSettings());
        Driver.Wait(1);
        Driver.DontSee("Match preparation");
        Game.Frame!.OnBack();
        Driver.See("Match preparation");
        Driver.Wait(1);
        Driver.Press(Key.Escape);
        Driver.DontSee("Match preparation");
    }

    void WorkOut(IEnumerable<int> players)
    {
        var gym = Open<GymView>(new ToGym());
        foreach (int id in players)
        {
            Driver.Tap(Driver.Screen.DescendantsAndSelf().OfType<GymPlayerTile>().First(tile => tile.Player.Id == id));
            for (int i = 0; i < 5; i++)
                gym.SessionButton.Pressed!();
        }
    }

    void UseCards(int player, int cards)
    {
        var coach = Open<PersonalCoachView>(new ToPersonalCoach(player));
        foreach (var tile in coach.Cards.Where(tile => tile.Card.CanBeUsed).Take(cards))
            tile.Pressed!();
        int held = World.CoachCards.CardsOf(Manager).Count;
        Driver.Tap("Upgrade");
        Driver.Tap("Great!");
        Assert.Equal(held - cards, World.CoachCards.CardsOf(Manager).Count);
    }

    /// <summary>Opens a page, and closes the popups that explain it.</summary>
    T Open<T>(Route route)
        where T : Node, ILoaded
    {
        Go(route);
        T? page = null;
        Driver.WaitUntil(() =>
            (page = Driver.Screen.DescendantsAndSelf().OfType<T>().LastOrDefault(view => view.IsVisible))
                is { Part.HasContents: true }
        );
        Driver.Wait(1);
        foreach (var popup in Game.PopupLayer.Children.Where(popup => popup != page).ToList())
            popup.Destroy();
        return page!;
    }

    /// <summary>
    /// Returns the stars and levels that the player's own page shows, starting with the stars for his best skill.
    /// </summary>
    List<string> RatingsOnProfile(int player) => Figures(Open<ModernPlayerView>(new ToPlayer(player)));

    List<string> Figures(Node part) =>
        Texts(part)
            .FindAll(text =>
                float.TryParse(text, out _)
                || SkillScale.GetName(SkillScale.LevelNumberOf(text)) == text
                || FormScale.Levels.Any(level => level.Name == text)
            );

    List<string> Texts(Node part) =>
        [
            .. ScreenText
                .ReadAll(Driver.Screen)
                .Where(seen => part.ScreenArea.Contains(seen.Area.MidX, seen.Area.MidY))
                .Select(seen => seen.Text),
        ];

    /// <summary>Returns the text that follows a player's name on the topmost page.</summary>
    string TextAfter(string lastName)
    {
        var texts = Texts(Driver.Screen);
        return texts[texts.FindLastIndex(text => text.EndsWith(lastName)) + 1];
    }
}
