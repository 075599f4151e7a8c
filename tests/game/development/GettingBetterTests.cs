/*
 * Plays whole tasks against a running game world: a test prepares the world, uses the pages as a
 * manager would, and compares what they show with what the world has stored. The world is changed
 * through Change or while holding World.Gate. Tests of the guides open pages with Go, since Open
 * waits for a page's contents and then destroys the popups over it. The longest test trains three
 * players, sends two to the gym and gives one coach cards, and then compares the texts that
 * several pages show for them.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests training, the gym and the coach together: how new managers are guided, and that all pages show the same progress.</summary>
public sealed class GettingBetterTests : ClubTests
{
    [Fact]
    public void Training_guide_leads_from_the_first_training_to_the_lineup()
    {
        JoinLeague();
        Go(new ToTraining());
        Play.See("Let's improve a player's batting skills.");
        Play.See("Who trains first?");
        Play.Press(Key.Enter);
        Play.Tap("Train");
        Play.Tap("Great!");
        // One of the three trainings is done already, so the page asks for two more players and
        // then for one.
        foreach (string left in new[] { "Choose 2 players", "Choose one player" })
        {
            Play.See(left);
            Play.Tap(Play.Screen.FindDeep<TrainingView>()!.Players[0]!.TrainFirst);
            Play.See("Great!");
            // Both reports together stay open for at least 20 seconds. A countdown that stood
            // still behind them would miss the tolerance of 5 seconds below.
            Pass(10);
            Play.Tap("Great!");
        }
        Play.See("Let's set the line-up for the league match");
        // the countdown is right, however long the reports on the training were open
        lock (World.Gate)
            Assert.InRange(Play.Screen.FindDeep<PreparationView>()!.Timer.TimeLeft - World.Clock.SecondsTo(World.Preparations.Next(Manager)!.StartsAt), -5, 5);
        Play.Press(Key.Enter);
        Play.Tap("SET LINE-UP");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() != null);
        // Single also checks that all three trainings belong to the same match, rather than being
        // spread over several.
        lock (World.Gate) Assert.Equal(3, World.MatchTrainingsOf[Manager.ClubId].Single().Trained.Count);
    }

    [Fact]
    public void Member_schedules_training_for_a_later_match_with_a_focus_per_player()
    {
        JoinLeague();
        Change(() => (World.Managers.Change(Manager).Reputation, Manager.MemberUntil) = (Reputations.PointsOf(9), long.MaxValue));
        LeagueMatch later;
        // Takes the second league match, because the page opens with the first one and the choice
        // would otherwise change nothing.
        lock (World.Gate) later = World.MatchesOf(Manager.ClubId).Where(match => match.LeagueId != 0).OrderBy(match => match.StartsAt).ElementAt(1);
        var page = Open<TrainingView>(new ToTraining());
        Play.Tap(page.Match);
        Play.Tap(World.Clubs[later.OpponentOf(Manager.ClubId)].Name);
        Play.See("Schedule 0 of 3");
        // Nobody is ticked yet, so pressing the button must explain this instead of scheduling an
        // empty training.
        Play.Tap(page.ScheduleButton);
        Play.See("Choose first who shall train.");
        Play.Tap("Change");
        Play.Tap("Individual Batting");
        Play.Until(() => page.Players[0]!.Own.Shown);
        // Gives the first player a focus of his own, which must override the one chosen for all
        // players above.
        Play.Tap(page.Players[0]!.Own.Children[1]);
        // Ticks one player more than the three allowed, so the fourth tick is refused and three
        // remain.
        for (int i = 0; i < 4; i++) Play.Tap(page.Players[i]!.Tick);
        Play.See("Max players limit reached.");
        Play.Tap("Schedule 3 of 3");
        Play.Until(() => World.Trainings.Of(Manager.ClubId, later.Id) is { Scheduled.Count: 3 });
        Play.See("3 of 3 scheduled");
        // Two players share the common focus and the first has his own, hence two equal codes and
        // a different one. They are sorted, as the order in which they are stored doesn't matter
        // here.
        Assert.Equal([5, 7, 7], World.Trainings.Of(Manager.ClubId, later.Id)!.Scheduled.Select(put => put.Code).Order());
    }

    [Fact]
    public void Ready_to_play_button_opens_the_prepared_match()
    {
        JoinLeague();
        LeaveNews();
        int match;
        lock (World.Gate) match = World.MatchesOf(Manager.ClubId).Where(match => match.LeagueId != 0).MinBy(match => match.StartsAt)!.Id;
        Go(new ToTraining());
        // The progress is made up and passed straight to the game, so the test needs no real
        // training to make the button appear.
        var almost = new PreparationBarData { PreparationBarFillPercentage = .66f, CorrespondingMatchId = match, TimeLeftForCorrespondingMatch = 60 };
        Game.ShowPreparation(new() { PreparationBarData = almost }, Chore.Training, isNew: false);
        Play.Tap("Ready to play");
        // Routes are compared with their match ID, so the page of another match wouldn't do.
        Play.Until(() => Game.Page!.Route == new ToMatch(match));
    }

    [Fact]
    public void Open_training_page_moves_on_to_the_next_match()
    {
        JoinLeague();
        LeagueMatch[] coming;
        // Both matches are noted before time passes, while the first is still to come.
        lock (World.Gate) coming = [.. World.MatchesOf(Manager.ClubId).Where(match => match.LeagueId != 0).OrderBy(match => match.StartsAt).Take(2)];
        var page = Open<TrainingView>(new ToTraining());
        // Makes sure that the page starts with the first match, so that the wait below really sees
        // a change.
        Assert.True(IsAgainst(coming[0]));
        Pass(World.Clock.SecondsTo(coming[0].StartsAt) + 3);
        Play.Until(() => IsAgainst(coming[1]));

        bool IsAgainst(LeagueMatch match) =>
            page.Match.All().OfType<Label>().Any(label => label.Text == $"Against {World.Clubs[match.OpponentOf(Manager.ClubId)].Name}");
    }

    [Fact]
    public void Coach_guide_leads_through_the_first_upgrade_and_on_to_a_league()
    {
        int before;
        lock (World.Gate)
        {
            for (int i = 0; i < 8; i++) World.CoachCards.Draw(Manager, 1);
            World.Commit();
            // Counts the cards actually held, so the check at the end doesn't depend on how many
            // the draws have given.
            before = World.CoachCards.Of(Manager).Count;
        }
        Go(new ToPersonalCoach());
        Play.See("Let's make this player better!");
        Play.Press(Key.Enter);
        Play.See("Press the cards you wish to use.");
        var page = Play.Screen.FindDeep<PersonalCoachView>()!;
        var card = page.Cards.First().Card;
        // A change of the club's money makes the page reload. The guide must stay at its current
        // step when the cards are replaced.
        Change(() => World.Clubs.Change(Own).Money += 1_000);
        Await(() => page.Cards.First().Card != card);
        Play.See("Press the cards you wish to use.");
        Play.Tap(page.Cards.First());
        Play.Tap("Upgrade");
        Play.Tap("Great!");
        Play.See("Let's join a league");
        lock (World.Gate) Assert.Equal(before - 1, World.CoachCards.Of(Manager).Count);
        Play.Tap("Let's go!");
        Play.See("we are the Vantrel Premier League Champions");
    }

    [Fact]
    public void Coach_cards_of_one_skill_can_be_used_from_the_inventory()
    {
        Change(() =>
        {
            // Two cards of the same skill but of different levels show whether the popup
            // preselects the tapped one or simply all that fit.
            foreach (int level in new[] { 1, 5 })
                World.CoachCardTable.Add(new() { ManagerId = Manager.Id, SkillType = "fielding", Type = "fielding", Level = level });
        });
        Play.Tap(Open<PersonalCoachView>(new ToPersonalCoach()).InventoryButton);
        Play.Tap(Seen<CoachCardTile>(tile => tile.Card is { SkillType: "fielding", Level: 5 }));
        Play.See("Who gets it?");
        // Closes the choice of a player without using the card, which must then still be there to
        // be tapped again.
        Play.Press(Key.Escape);
        Play.Tap(Seen<CoachCardTile>(tile => tile.Card is { SkillType: "fielding", Level: 5 }));
        Play.See("Who gets it?");
        Play.Tap(Seen<CoachPlayerRow>());
        var popup = Seen<SkillCoachView>();
        Play.Until(() => popup.Part.HasContents);
        Assert.Equal([5], popup.Cards.Where(tile => tile.Chosen).Select(tile => tile.Card.Level));
        Play.Tap(popup.TrainButton);
        Play.See("1 of ");
        // The first card is spent and the other isn't selected, so this press must ask for a card.
        Play.Tap(popup.TrainButton);
        Play.See("Apply at least one card to proceed!");
        // Assert.Single returns the remaining tile, and fails if the spent card is still shown.
        Play.Tap(Assert.Single(popup.Cards));
        Play.Tap(popup.TrainButton);
        Play.See("you don't have any Fielding cards");
        lock (World.Gate) Assert.DoesNotContain(World.CoachCards.Of(Manager), card => card.SkillType == "fielding");
    }

    /// <summary>Waits until a popup shows a node of this type, and returns it.</summary>
    T Seen<T>(Func<T, bool>? which = null) where T : Node
    {
        T? part = null;
        // The lambda stores what it finds, so the node from the last, successful attempt is
        // returned. Without a condition, the call gives null, which differs from false, so any
        // shown node of the type is accepted.
        Play.Until(() => (part = Game.PopupCanvas.All().OfType<T>().FirstOrDefault(part => part.Shown && which?.Invoke(part) != false)) != null);
        return part!;
    }

    [Fact]
    public void Player_levels_agree_on_all_pages_after_training_gym_and_coach()
    {
        JoinLeague();
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9);
            for (int i = 0; i < 30; i++) World.CoachCards.Draw(Manager, 1);
            // close to the next fitness level, and with names short enough to be shown in full
            foreach (var player in World.PlayersOf(Own))
                (World.Cricketers.Change(player).Fitness, player.Name) =
                    (2900, player.Name[..Math.Min(player.Name.Length, player.Name.IndexOf(' ') + 9)]);
        });
        TrainThree();
        MatchTraining training;
        lock (World.Gate) training = World.MatchTrainingsOf[Manager.ClubId].Single();
        var trained = training.Trained.ConvertAll(one => one.PlayerId);
        // Read after the training, so that differences from the later profiles come from the gym
        // and the coach.
        var before = trained.ConvertAll(OnProfile);
        WorkOut(trained[..2]);
        UseCards(trained[0], 4);
        var after = trained.ConvertAll(OnProfile);
        // The first player had gym and coach, the second just the gym, and the third neither, so
        // his profile alone is unchanged. This also ensures that the pages below are compared with
        // figures that have really changed.
        Assert.Equal([false, false, true], before.Zip(after, (then, now) => then.SequenceEqual(now)));

        foreach (var (id, profile) in trained.Zip(after))
        {
            string name = World.Cricketers[id].Name, last = Player.GetLastName(name);
            // only this page is searched, as the previous one may still show cards of other players
            var squad = Open<SquadView>(new ToPlayers());
            Play.ScrollTo(name);
            // HisCard searches again at each call, so the card is looked up afresh after scrolling
            // and after the focus has moved.
            Play.Screen.Focus.GoTo(HisCard());
            Play.Wait(1);
            var card = Figures(HisCard());
            // the player's number and skill index aren't levels
            Assert.Equal(7, card.Count);
            // Five of the seven figures are levels and must be on the profile. The other two may
            // equal one of its texts by chance, so up to seven matches are accepted.
            Assert.InRange(card.Count(profile.Contains), 5, 7);
            Assert.Equal(profile[0], Beside(last));

            var lineup = Open<LineupView>(new ToSetOrder(training.MatchId));
            Assert.Equal(profile[0], Beside(last));
            lineup.Leave();

            Open<MatchBeforeView>(new ToMatch(training.MatchId));
            Play.ScrollTo(last);
            Assert.Equal(profile[0], Beside(last));

            SquadCard HisCard() => squad.All().OfType<SquadCard>().First(card => card.FindDeep<Label>(label => label.Text == name) != null);
        }
    }

    [Fact]
    public void Player_page_left_before_the_academy_opened_shows_traits_on_return()
    {
        JoinLeague();
        Go(new ToPlayer(Own.PlayerIds[0], OpenAcademyPage: true));
        Play.See("Elite Academy is unlocked at Level 7");
        Go(new ToSettings());
        // The page was loaded while the academy was locked. Level 9 is beyond the required 7, so
        // going back must not bring up the old state.
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9));
        Game.Frame!.GoBack();
        Play.See("Opener");
        Play.DontSee("Elite Academy is unlocked at Level 7");
    }

    void TrainThree()
    {
        var training = Open<TrainingView>(new ToTraining());
        foreach (string left in new[] { "Choose 3 players", "Choose 2 players", "Choose one player" })
        {
            Play.See(left);
            Play.Tap(training.Players[0]!.TrainFirst);
            Play.See("Great!");
            // The last report stays open, because the check below leaves the page before the
            // summary of the preparation can follow.
            if (left != "Choose one player") Play.Tap("Great!");
        }
        // the summary of the preparation waits until the manager is back from another page
        Go(new ToSettings());
        // Gives a summary that comes too early the time to appear, as the next check would
        // otherwise pass too soon.
        Play.Wait(1);
        Play.DontSee("Match preparation");
        Game.Frame!.GoBack();
        Play.See("Match preparation");
        Play.Wait(1);
        Play.Press(Key.Escape);
        Play.DontSee("Match preparation");
    }

    void WorkOut(IEnumerable<int> players)
    {
        var gym = Open<GymView>(new ToGym());
        foreach (int id in players)
        {
            // Sessions go to the selected player, so he must be selected before the button is
            // used.
            Play.Tap(Play.Screen.All().OfType<GymTile>().First(tile => tile.Player.Id == id));
            for (int i = 0; i < 5; i++) gym.Work.Pressed!();
        }
    }

    void UseCards(int player, int cards)
    {
        var coach = Open<PersonalCoachView>(new ToPersonalCoach(player));
        foreach (var tile in coach.Cards.Where(tile => tile.Card.CanThisCardBeApplied).Take(cards)) tile.Pressed!();
        // Counted before the upgrade. If fewer cards than requested could be applied, the
        // comparison at the end fails.
        int held = World.CoachCards.Of(Manager).Count;
        Play.Tap("Upgrade");
        Play.Tap("Great!");
        Assert.Equal(held - cards, World.CoachCards.Of(Manager).Count);
    }

    /// <summary>Opens a page, and closes the popups that explain it.</summary>
    T Open<T>(Route route) where T : Node, ILoaded
    {
        Go(route);
        T? page = null;
        // Takes the last shown view of this type, as an earlier page of the same type may still be
        // on the screen.
        Play.Until(() => (page = Play.Screen.All().OfType<T>().LastOrDefault(view => view.Shown)) is { Part.HasContents: true });
        Play.Wait(1);
        // Waits first, so that late popups are caught too. ToList copies the children, because
        // destroying them may change the list during the loop, and a page that is itself a popup
        // is spared.
        foreach (var popup in Game.PopupCanvas.Children.Where(popup => popup != page).ToList()) popup.Destroy();
        return page!;
    }

    /// <summary>Returns the stars and levels that the player's own page shows, beginning with the stars for his best skill.</summary>
    List<string> OnProfile(int player) => Figures(Open<PlayerView>(new ToPlayer(player)));

    /// <summary>
    /// Keeps numbers, skill levels and form levels, in reading order. A text counts as a skill
    /// level if converting it to a value and back yields the same text, which other words don't
    /// survive.
    /// </summary>
    List<string> Figures(Node part) => Texts(part).FindAll(text =>
        float.TryParse(text, out _) || SkillScale.Name(SkillScale.Value(text)) == text || FormScale.Levels.Any(level => level.Name == text));

    List<string> Texts(Node part) =>
        [.. Reading.Of(Play.Screen).Where(seen => part.OnScreen.Contains(seen.Place.MidX, seen.Place.MidY)).Select(seen => seen.Text)];

    /// <summary>Returns the text that follows a player's name on the topmost page.</summary>
    string Beside(string lastName)
    {
        var texts = Texts(Play.Screen);
        // Searches from the end, so the last mention of the name counts. EndsWith also accepts a
        // name with something before it, such as a first name.
        return texts[texts.FindLastIndex(text => text.EndsWith(lastName)) + 1];
    }
}
