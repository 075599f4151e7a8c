namespace Vantrel.Game;

/// <param name="PlayerId">The player's ID, or 0 for the player whom the manager's cards help most.</param>
[Page(PageNames.PersonalCoach, "Personal coach", Icon.AccountTie, Feature = Feature.PersonalCoach)]
[InMenu(MenuSection.Upgrade, 3, "MYTEAM_PERSONALCOACH_CLICKED", Sells = true)]
public sealed record ToPersonalCoach(int PlayerId = 0) : Route;

public sealed class PersonalCoachController : BaseController<PersonalCoachView, ToPersonalCoach>
{
    const string RemindedKey = "vessi_after_first_f5_match";
    const string GuidedHomeKey = "home_hand_pointer_first_time";
    const string AllSkills = "All skills";

    /// <summary>
    /// The highest manager level at which the assistant points out the steps of an upgrade a second time.
    /// </summary>
    const int MaxReminderLevel = 2;

    /// <summary>The number of the tutorial step that is logged after a new manager's first upgrade.</summary>
    const int TutorialStep = 4;

    PersonalCoachData data = new();
    CoachPlan plan = null!;
    string skill = AllSkills;

    /// <summary>The ID of the player who was chosen last, even if the page hasn't loaded him yet.</summary>
    int requestedPlayerId;

    bool isExplained;

    protected override void OnStart()
    {
        requestedPlayerId = Args.PlayerId;
        View.CardPressed = ToggleCard;
        View.UpgradeButton.Pressed = () => Run(UpgradePlayer);
        View.UpgradeButton.DisabledPressed = ExplainWhyDisabled;
        View.InventoryButton.Pressed = () => Run(OpenInventory);
        View.Player.ChangePlayer.Pressed = () => Run(ChoosePlayer);
        View.FilterLink.Pressed = ChooseFilter;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Training));
        Wire(View.StoreButton, new ToShop(ToShop.CoachReferral), "PERSONAL_COACH_STORE_CLICKED", sells: true);
        plan = new(Game, data);
        Log("VISITED");
        Game.Events.LogForNewManager("PERSONAL_COACH_VISITED");
        AutoRefresh(() => LoadPlayer(requestedPlayerId, mayTeach: true));
    }

    /// <summary>
    /// Tells the manager why they can't upgrade the player. If money isn't the reason, no card has been selected.
    /// </summary>
    void ExplainWhyDisabled()
    {
        bool hasMoney = plan.CheckMoney();
        if (hasMoney)
            CoachPlan.ShowRefusal(Game, "CARDS", "Apply at least one card to upgrade your player!");
    }

    void Log(string eventName) => CoachPlan.Log(Game, eventName);

    /// <param name="playerId">The player's ID, or 0 for the player whom the manager's cards help most.</param>
    /// <param name="mayTeach">Whether a new manager may be guided through an upgrade.</param>
    void LoadPlayer(int playerId, bool mayTeach = false)
    {
        requestedPlayerId = playerId;
        var request =
            playerId > 0
                ? ApiHelper.GetPersonalCoachPlayer(playerId)
                : ApiHelper.GetPersonalCoachPage(isInTutorial: false, isFirstTime: false);
        Load(View, request, answer =>
        {
            ShowPlayer(answer);
            if (plan.SelectedCards.Count > 0)
                ShowSelection();
            else if (mayTeach && !isExplained)
                TeachUpgrade();
        });
    }

    /// <summary>Shows a player and his cards. If he is already shown, the selected cards and the filter are kept.</summary>
    void ShowPlayer(PersonalCoachData answer)
    {
        bool isSamePlayer = answer.Player.Id == data.Player.Id;
        var earlierCards = isSamePlayer ? plan.SelectedCards : [];
        data = answer;
        plan = new(Game, answer);
        requestedPlayerId = answer.Player.Id;
        View.Show(data, Game.Manager.IsNewcomer);
        plan.Restore(earlierCards);
        bool keepsFilter = isSamePlayer && View.FilterLink.Active && HasCardFor(skill);
        ListCards(keepsFilter ? skill : AllSkills);
        if (!isSamePlayer)
            View.ScrollToFirstCard();
    }

    bool HasCardFor(string skill) => data.CoachCards.Exists(card => card.SkillKey == skill);

    /// <summary>Shows the effect and the cost of cards that had been selected before the page was reloaded.</summary>
    void ShowSelection()
    {
        foreach (var skill in data.Skills)
            View.Player.Preview(skill, plan.PreviewOf(skill));
        View.ShowCost(plan.SelectedCards.Count, plan.Cost);
    }

    /// <summary>
    /// Guides a new manager through an upgrade, once there is a card for it. On the next visit, the assistant only
    /// points out the steps.
    /// </summary>
    void TeachUpgrade()
    {
        var usableCards = View.Cards.Where(tile => tile.Card.CanBeUsed).Take(2).ToList();
        if (usableCards.Count == 0)
            return;
        isExplained = true;
        var firstCard = usableCards[0];
        bool isTaught = Teach(DevelopmentLessons.Coach, (View, firstCard), PointAtNextSteps);
        if (isTaught)
            return;
        bool needsReminder = Game.Manager.ManagerLevel <= MaxReminderLevel && TryMarkAsSeen(RemindedKey);
        if (needsReminder)
            PointAtInTurn(
                (firstCard, "PERSONAL_COACH_HANDPOINTER_1"),
                (View.UpgradeButton, "PERSONAL_COACH_HANDPOINTER_2")
            );

        void PointAtNextSteps()
        {
            // the first card is for the player's better discipline: only use a second card of that discipline, so that
            // a batsman isn't taught to bowl
            var otherCards = usableCards.Skip(1).Where(card => DisciplineOf(card) == DisciplineOf(firstCard));
            PointAtInTurn([
                .. otherCards.Select(card => (card, "FTUE_PERSONAL_COACH_SECOND_CARD_CLICKED")),
                (View.UpgradeButton, "FTUE_PERSONAL_COACH_UPGRADE_CLICKED"),
            ]);
        }

        static Discipline DisciplineOf(CoachCardTile tile) => PlayerSkill.DisciplineOf(tile.Card.SkillKey);
    }

    /// <param name="steps">The nodes to press, in this order, and what to log for new managers after each
    /// press.</param>
    void PointAtInTurn(params (Node Target, string Log)[] steps)
    {
        if (steps is [var next, .. var others])
            Game.Assistant.PointAt(next.Target, Direction.Down, () =>
            {
                Game.Events.LogForNewManager(next.Log);
                PointAtInTurn(others);
            });
    }

    /// <summary>After the first upgrade, shows a new manager what to do next.</summary>
    void GuideHome()
    {
        if (!TryMarkAsSeen(GuidedHomeKey))
            return;
        Game.Events.LogTutorialStep(TutorialStep);
        if (Game.Home.Data is { Team.League: null })
            Game.Assistant.Advise(DevelopmentLessons.StrongEnough, () => Game.Go(new ToLeagueJoin()));
        else if (Game.Frame is { } frame)
            Game.Assistant.PointAt(frame.BackButton, Direction.Up);
    }

    void ToggleCard(CoachCardTile tile)
    {
        if (plan.ToggleCard(tile) is not { } skill)
            return;
        if (tile.IsSelected)
            View.Player.ReactTo(tile.Card);
        View.Player.Preview(skill, plan.PreviewOf(skill));
        View.ShowCost(plan.SelectedCards.Count, plan.Cost);
    }

    async Task UpgradePlayer()
    {
        if (!plan.CheckMoney())
            return;
        plan.LogSending();
        var player = data.Player;
        var rises = plan.SkillRises;
        var request = ApiHelper.UseCoachCards(player.Id, [.. plan.SelectedCards.Select(card => card.Id)]);
        if (await Request(request, loading: "Upgrading player...", refused: Refuse) == null)
            return;
        // after an earlier upgrade, the assistant may still be pointing at the back button
        Game.Assistant.StopPointing();
        var popup = Show(new CoachUpgradePopup(player, plan.SelectedCards, rises));
        // the selected cards have been used up, so scroll the page behind the popup back to the first card, and reload
        // it
        View.ScrollToFirstCard();
        LoadPlayer(player.Id);
        await UntilBackFrom(popup);
        GuideHome();

        // reload the player after a refusal, because he may have been sold in the meantime
        void Refuse(ApiResponse answer)
        {
            Game.Dialogs.ShowToast(answer);
            LoadPlayer(player.Id);
        }
    }

    async Task ChoosePlayer()
    {
        Log("SELECT_PLAYER_CLICKED");
        if (await Request(ApiHelper.GetPersonalCoachPlayers()) is not { } list)
            return;
        var choice = Show(new CoachPlayersView());
        choice.CloseButton.Pressed += () => Log("PLAYER_CHANGE_CLICKED");
        choice.SortTabs.Changed += _ => ShowPlayers();
        ShowPlayers();

        void ShowPlayers() => choice.Show(list.Players, CountCards, data.Player.Id, SelectPlayer);

        void SelectPlayer(Player player)
        {
            Log($"SELECT_PLAYER_CARDS_{CountCards(player)}");
            choice.ClosePopup();
            LoadPlayer(player.Id);
        }

        int CountCards(Player player) => list.CardCounts.Find(count => count.PlayerId == player.Id)?.CardCount ?? 0;
    }

    void ChooseFilter()
    {
        var availableSkills = PlayerSkill.All.Select(skill => skill.Key).Where(HasCardFor);
        Game.Dialogs.Choose(
            "Card types",
            [AllSkills, .. availableSkills],
            chosen =>
            {
                ListCards(chosen);
                View.ScrollToFirstCard();
            },
            skill,
            FilterNameOf
        );
    }

    static string FilterNameOf(string skill) => skill == AllSkills ? skill : PlayerSkill.NameOf(skill);

    /// <param name="skill">The key of the skill whose cards are listed, or <see cref="AllSkills"/>.</param>
    void ListCards(string skill)
    {
        this.skill = skill;
        View.FilterLink.Text = FilterNameOf(skill);
        var cards = data.CoachCards.FindAll(card => skill == AllSkills || card.SkillKey == skill);
        View.ShowCards(cards, [.. plan.SelectedCards.Select(card => card.Id)]);
    }

    async Task OpenInventory()
    {
        if (await Request(ApiHelper.GetCoachCards()) is not { } inventory)
            return;
        var popup = Show(new CoachCardsView());
        Wire(
            popup.StoreButton,
            new ToShop(ToShop.CoachReferral),
            "PERSONAL_COACH_INVENTORY_STORE_CLICKED",
            sells: true
        );
        popup.CardPressed = card => Run(() => ShowPlayersFor(card, popup));
        popup.Show(inventory);
    }

    /// <summary>Lists the players who can use a card. The chosen player is then trained with it.</summary>
    async Task ShowPlayersFor(CoachCardDetails card, CoachCardsView popup)
    {
        Log($"INVENTORY_{CoachPlan.LogNameOf(card)}_CLICKED");
        if (await Request(ApiHelper.GetPlayersForCoachCard(card.Id)) is not { } list)
            return;
        popup.ShowPlayers(card, list.EligiblePlayers, player => Run(() => TrainSkill(player, card, popup)));
    }

    async Task TrainSkill(Player player, CoachCardDetails card, CoachCardsView popup)
    {
        Log($"INVENTORY_PLAYER_CARDS_{player.CoachCardCount}");
        var skillCoach = (SkillCoachController)Game.OpenPopup(new ToSkillCoach(player.Id, card.Id));
        await skillCoach.UntilClosed();
        if (!skillCoach.HasTrained)
            return;
        popup.ClosePopup();
        LoadPlayer(player.Id);
    }
}
