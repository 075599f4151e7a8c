namespace Vantrel.Game;

/// <param name="PlayerId">The player's ID, or 0 for the player whom the manager's cards help most.</param>
[Page(PageNames.PersonalCoach, "Personal coach", Icon.AccountTie, Feature = Feature.PersonalCoach)]
[InMenu(MenuPart.Upgrade, 3, "MYTEAM_PERSONALCOACH_CLICKED", Sells = true)]
public sealed record ToPersonalCoach(int PlayerId = 0) : Route;

public sealed class PersonalCoachController : BaseController<PersonalCoachView, ToPersonalCoach>
{
    const string Reminded = "vessi_after_first_f5_match", LedHome = "home_hand_pointer_first_time", AllSkills = "All skills";

    /// <summary>The highest manager level at which a hand points at the cards again.</summary>
    const int LevelOfReminder = 2;

    /// <summary>The number of the first upgrade among the logged first steps of a new manager.</summary>
    const int FtueStep = 4;

    PersonalCoachData data = new();
    CoachPlan plan = null!;
    string skill = AllSkills;

    /// <summary>The ID of the player who was chosen last, even if the page hasn't loaded him yet.</summary>
    int wanted;

    bool isExplained;

    protected override void Start()
    {
        wanted = Args.PlayerId;
        View.Chosen = Choose;
        View.UpgradeButton.Pressed = () => Run(Upgrade);
        View.UpgradeButton.Denied = () =>
        {
            // if the club is too deep in debt for any card, CanPay says so, and there is no point in asking for cards
            if (plan.CanPay()) CoachPlan.Refuse(Game, "CARDS", "Apply at least one card to upgrade your player!");
        };
        View.InventoryButton.Pressed = () => Run(ShowCards);
        View.Player.ChangePlayer.Pressed = () => Run(ChoosePlayer);
        View.FilterLink.Pressed = Filter;
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Training));
        Wire(View.StoreButton, new ToShop(ToShop.FromCoach), "PERSONAL_COACH_STORE_CLICKED", sells: true);
        plan = new(Game, data);
        Log("VISITED");
        Game.Events.LogNewUser("PERSONAL_COACH_VISITED");
        FollowOwn(() => Open(wanted, leads: true));
    }

    void Log(string what) => CoachPlan.Log(Game, what);

    static Address<PersonalCoachData> Source(int playerId) =>
        playerId > 0 ? ApiHelper.PersonalCoachRevampIndexUrl(playerId) : ApiHelper.PersonalCoachRevampUrl(ftueFlow: false, isFirstTime: false);

    /// <param name="leads">Whether the page has just been opened, so that a new manager may need an explanation.</param>
    void Open(int playerId, bool leads = false)
    {
        wanted = playerId;
        Load(View, Source(playerId), answer =>
        {
            bool isSame = answer.PlayerData.Id == data.PlayerData.Id;
            var before = isSame ? plan.Chosen : [];
            (data, plan, wanted) = (answer, new(Game, answer), answer.PlayerData.Id);
            View.Show(data, Game.Manager.IsNewcomer);
            plan.Resume(before);
            ListCards(isSame && View.FilterLink.Active && data.PccCards.Exists(card => card.SkillType == skill) ? skill : AllSkills);
            if (!isSame) View.ToFirstCard();
            if (plan.Chosen.Count > 0) ShowPlan();
            else if (leads && !isExplained) Explain();
        });
    }

    /// <summary>Shows the effect and the cost of cards that had been selected before the page was reloaded.</summary>
    void ShowPlan()
    {
        foreach (var skill in data.PlayerSkillData) View.Player.Preview(skill, plan.After(skill));
        View.ShowCost(plan.Chosen.Count, plan.Cost);
    }

    /// <summary>Guides a new manager through an upgrade, once there is a card for it. On the next visit, a hand points out the steps again.</summary>
    void Explain()
    {
        var first = View.Cards.Where(tile => tile.Card.CanThisCardBeApplied).Take(2).ToList();
        // the first cards are for what the player does best; a card for another craft is left out, so that a batsman isn't taught to bowl
        var cards = first.FindAll(tile => PlayerSkill.CraftOf(tile.Card.SkillType) == PlayerSkill.CraftOf(first[0].Card.SkillType));
        if (cards.Count == 0) return;
        isExplained = true;
        bool isTaught = Teach(DevelopmentLessons.Coach, (View, cards[0]), () => PointAlong(
            [.. cards.Skip(1).Select(card => (card, "FTUE_PERSONAL_COACH_SECOND_CARD_CLICKED")), (View.UpgradeButton, "FTUE_PERSONAL_COACH_UPGRADE_CLICKED")]));
        if (!isTaught && Game.Manager.ManagerLevel <= LevelOfReminder && IsFirstTime(Reminded))
            PointAlong((cards[0], "PERSONAL_COACH_HANDPOINTER_1"), (View.UpgradeButton, "PERSONAL_COACH_HANDPOINTER_2"));
    }

    /// <param name="way">The nodes to press, in this order, and what is logged for new managers after each.</param>
    void PointAlong(params (Node Target, string Log)[] way)
    {
        if (way is [var next, .. var others])
            Game.Assistant.PointAt(next.Target, Direction.Down, () =>
            {
                Game.Events.LogNewUser(next.Log);
                PointAlong(others);
            });
    }

    /// <summary>Shows a new manager what to do next, once, after the first upgrade.</summary>
    void LeadHome()
    {
        if (!IsFirstTime(LedHome)) return;
        Game.Events.MarkFtueStep(FtueStep);
        if (Game.Home.Data is { Team.League: null })
            Game.Assistant.Advise(DevelopmentLessons.StrongEnough, () => Game.Go(new ToLeagueJoin()));
        else if (Game.Frame is { } frame) Game.Assistant.PointAt(frame.BackButton, Direction.Up);
    }

    void Choose(CoachCardTile tile)
    {
        if (plan.Switch(tile) is not { } skill) return;
        if (tile.Chosen) View.Player.Greet(tile.Card);
        View.Player.Preview(skill, plan.After(skill));
        View.ShowCost(plan.Chosen.Count, plan.Cost);
    }

    async Task Upgrade()
    {
        if (!plan.CanPay()) return;
        var (player, rises) = (data.PlayerData, plan.Rises);
        var address = ApiHelper.SendPccUpgradeData(player.Id, [.. plan.Chosen.Select(card => card.Id)]);
        if (await Request(address, loading: "Upgrading player..", refused: Refuse) == null) return;
        // a manager who stays for another upgrade no longer needs to be led home
        Game.Assistant.StopPointing();
        var popup = Show(new CoachUpgradePopup(player, plan.Chosen, rises));
        // updates the page below the popup: the cards have been used, and those that still suit the player come first
        View.ToFirstCard();
        Open(player.Id);
        await BackFrom(popup);
        LeadHome();

        // the player may have been sold meanwhile
        void Refuse(ResponseDataModel answer)
        {
            Game.Dialogs.ShowToast(answer);
            Open(player.Id);
        }
    }

    async Task ChoosePlayer()
    {
        Log("SELECT_PLAYER_CLICKED");
        if (await Request(ApiHelper.PersonalCoachPlayersUrl()) is not { } list) return;
        var choice = Show(new CoachPlayersView());
        choice.CloseButton.Pressed += () => Log("PLAYER_CHANGE_CLICKED");
        choice.Sorts.Changed += _ => List();
        List();

        void List() => choice.Show(list.Players, Cards, data.PlayerData.Id, next =>
        {
            Log($"SELECT_PLAYER_CARDS_{Cards(next)}");
            choice.Leave();
            Open(next.Id);
        });

        int Cards(Player player) => list.PlayerEligibleCards.Find(one => one.PlayerId == player.Id)?.NumberOfCards ?? 0;
    }

    void Filter()
    {
        var there = PlayerSkill.All.Select(skill => skill.Key).Where(skill => data.PccCards.Exists(card => card.SkillType == skill));
        Game.Dialogs.Choose("Card Types", [AllSkills, .. there], chosen =>
        {
            ListCards(chosen);
            View.ToFirstCard();
        }, skill, Name);
    }

    static string Name(string skill) => skill == AllSkills ? skill : PlayerSkill.NameOf(skill);

    /// <param name="skill">The key of the skill whose cards are listed, or <see cref="AllSkills"/>.</param>
    void ListCards(string skill)
    {
        this.skill = skill;
        View.FilterLink.Text = Name(skill);
        View.ShowCards([.. data.PccCards.Where(card => skill == AllSkills || card.SkillType == skill)], [.. plan.Chosen.Select(card => card.Id)]);
    }

    async Task ShowCards()
    {
        if (await Request(ApiHelper.InventoryUrl()) is not { } inventory) return;
        var cards = Show(new CoachCardsView());
        Wire(cards.StoreButton, new ToShop(ToShop.FromCoach), "PERSONAL_COACH_INVENTORY_STORE_CLICKED", sells: true);
        cards.Chosen = card => Run(async () =>
        {
            Log($"INVENTORY_{CoachPlan.NameOf(card)}_CLICKED");
            if (await Request(ApiHelper.PersonalCoachEligiblePlayersUrl(card.Id)) is not { } list) return;
            cards.ShowPlayers(card, list.EligiblePlayers, next => Run(async () =>
            {
                Log($"INVENTORY_PLAYER_CARDS_{next.PccCardsCount}");
                var coach = (SkillCoachController)Game.Open(new ToSkillCoach(next.Id, card.Id));
                await coach.Left();
                if (!coach.HasTrained) return;
                cards.Leave();
                Open(next.Id);
            }));
        });
        cards.Show(inventory);
    }
}
