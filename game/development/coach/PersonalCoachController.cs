namespace Vantrel.Game;

/// <param name="PlayerId">0: whom the cards help most.</param>
[Page(PageNames.PersonalCoach, "Personal coach", Icon.AccountTie, Feature = Feature.PersonalCoach)]
[InMenu(MenuPart.Upgrade, 3, "MYTEAM_PERSONALCOACH_CLICKED", Sells = true)]
public sealed record ToPersonalCoach(int PlayerId = 0) : Way;

public sealed class PersonalCoachController : BaseController<PersonalCoachView, ToPersonalCoach>
{
    const string Reminded = "vessi_after_first_f5_match", LedHome = "home_hand_pointer_first_time", AllSkills = "All skills";

    /// <summary>The last manager level at which a hand points at the cards once more.</summary>
    const int LevelOfReminder = 2;

    /// <summary>The first upgrade, among the first steps of a manager.</summary>
    const int FtueStep = 4;

    PersonalCoachData data = new();
    CoachPlan plan = null!;
    string skill = AllSkills;

    /// <summary>Whom he has chosen, also before the page shows him.</summary>
    int wanted;

    bool isExplained;

    protected override void Start()
    {
        wanted = Given.PlayerId;
        View.Chosen = Choose;
        View.UpgradeButton.Pressed = () => Run(Upgrade);
        View.UpgradeButton.Denied = () =>
        {
            // with debts like that, cards would be chosen in vain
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

    /// <param name="leads">The manager has just come here, and may need to be shown how it goes.</param>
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

    /// <summary>He has chosen some cards, and comes back from elsewhere, or something has changed meanwhile.</summary>
    void ShowPlan()
    {
        foreach (var skill in data.PlayerSkillData) View.Player.Preview(skill, plan.After(skill));
        View.ShowCost(plan.Chosen.Count, plan.Cost);
    }

    /// <summary>Leads a new manager through an upgrade, as soon as there is a card to try it with. The next time a hand shows the way once more.</summary>
    void Explain()
    {
        var first = View.Cards.Where(tile => tile.Card.CanThisCardBeApplied).Take(2).ToList();
        // they begin with what he does best, and nobody is led to have a batsman bowl
        var cards = first.FindAll(tile => PlayerSkill.CraftOf(tile.Card.SkillType) == PlayerSkill.CraftOf(first[0].Card.SkillType));
        if (cards.Count == 0) return;
        isExplained = true;
        bool isTaught = Teach(DevelopmentLessons.Coach, (View, cards[0]), () => PointAlong(
            [.. cards.Skip(1).Select(card => (card, "FTUE_PERSONAL_COACH_SECOND_CARD_CLICKED")), (View.UpgradeButton, "FTUE_PERSONAL_COACH_UPGRADE_CLICKED")]));
        if (!isTaught && Game.Manager.ManagerLevel <= LevelOfReminder && IsFirstTime(Reminded))
            PointAlong((cards[0], "PERSONAL_COACH_HANDPOINTER_1"), (View.UpgradeButton, "PERSONAL_COACH_HANDPOINTER_2"));
    }

    /// <param name="way">What is to be pressed, one after the other, and what is logged of new managers when they have.</param>
    void PointAlong(params (Node Target, string Log)[] way)
    {
        if (way is [var next, .. var others])
            Game.Assistant.PointAt(next.Target, Direction.Down, () =>
            {
                Game.Events.LogNewUser(next.Log);
                PointAlong(others);
            });
    }

    /// <summary>Once, after the first upgrade.</summary>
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
        // whoever stays after his first upgrade needn't be led home any more
        Game.Assistant.StopPointing();
        var popup = Show(new CoachUpgradePopup(player, plan.Chosen, rises));
        // below it the page is up to date before he sees it again: the cards on it are spent, and those that still suit him come first
        View.ToFirstCard();
        Open(player.Id);
        await BackFrom(popup);
        LeadHome();

        // he may have been sold meanwhile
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

    /// <param name="skill">The cards of one, or all.</param>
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
