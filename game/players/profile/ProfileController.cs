namespace Vantrel.Game;

/// <summary>The page of a player, without its layout: loads his data, and handles what can be done with him.</summary>
public abstract partial class ProfileController<TView> : PlayerPageController<TView, ToPlayer> where TView : LoadedView, IProfileView, new()
{
    /// <summary>The name of the player's club, and whether he is on loan.</summary>
    protected string Belongs => (Profile.Team.Id > 0 ? Profile.Team.Name : "No club yet") + (Player.IsLoanPlayer ? ", on loan" : "");

    /// <summary>The traits that the player has learnt, and can learn.</summary>
    SkillTreeData trees = new();

    /// <summary>Refreshes the popup that shows a trait. Null until one has been opened.</summary>
    Action? renewTrait;

    protected abstract void Wire();

    protected abstract void Show(PlayerProfileData data);

    /// <summary>Shows whether the player is bookmarked.</summary>
    protected abstract void TellMark();

    protected override void Start()
    {
        Wire();
        View.RenameOffer.Pressed = Rename;
        View.RenameOffer.Over = Show;
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Args.Id));
        View.Traits.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Traits.Trees.Changed += tree => View.Traits.Show(Player, trees, bowling: tree == 1);
        View.Traits.Tree.Changed += ShowTrait;
        if (Args.ComingFromAuctionListPage) Game.Events.LogNewUser("AUCTION_PLAYER_DETAILS_VISITED");
        if (Args.Section > 0) View.Section = Args.Section;
        if (Args.OpenAcademyPage) View.OpenTraits();
        if (Args.FromMyTask) Game.Server.Tell(ApiHelper.MarkEliteAcademyUrgentTaskClicked(Args.Id));
        // the player may play a match, or come back from a loan, while the page is open
        FollowOwn(Show);
    }

    /// <summary>Requests the player's current data, and shows it.</summary>
    protected void Show() => Load(View, ApiHelper.PlayerProfileUrl(Args.Id, Args.ComingFromAuctionListPage), data =>
    {
        Profile = data;
        Show(data);
        TellMark();
        View.RenameOffer.Show(data.TimeLeftForPlayerRename, data.RenameCreditsCost);
        string closed = Player.IsLoanPlayer ? "He is on loan. The Elite Academy waits until he is home again."
            : !IsOwn ? "Only Owner of this Player can access this"
            : Game.OpensAt(Feature.EliteAcademy) is { } level ? $"Elite Academy is unlocked at Level {level}" : "";
        View.Traits.Closed = closed;
        if (closed == "") ShowTraits();
        Run(() => ShowCareer(View.Career));
        if (data.CanUseTimeMachine && Args.ShowTimeMachineTutorial) Teach(PlayerLessons.TimeMachine, View);
        else if (data.CanUseTimeMachine && IsLedToMachine) Game.Assistant.PointAt(View.Improve, Direction.Down);
        // a manager who has been led here for something else isn't taught about the page
        else if (IsOwn && !Args.ShowTimeMachineTutorial && !Args.OpenAcademyPage) Teach(PlayerLessons.Player, View);
    }, refused: Leave);

    /// <summary>Leaves the page if the player doesn't exist any more, for instance because nobody has bid for him.</summary>
    void Leave(ResponseDataModel refusal)
    {
        if (!View.Part.HasContents || refusal.Status != AnswerStatus.Error) return;
        Game.Dialogs.ShowToast(refusal);
        LeadBack();
    }

    void ShowTraits() => Load(View.Traits, ApiHelper.GetPlayerSkillTree(Args.Id), data =>
    {
        // the tree that is shown stays, because the manager may just have changed one of its traits
        bool bowls = trees.Batting.Tier1.Count > 0 ? View.Traits.Trees.Chosen == 1
            : data.Studied is { } studied ? studied.TreeType == "bowling" : Player.GetClassification() == PlayerRole.Bowler;
        trees = data;
        trees.CountFrom(Page.Screen!.Time.Real);
        View.Traits.Show(Player, trees, bowls);
        renewTrait?.Invoke();
        Welcome();
    });

    /// <summary>
    /// Opens the trait that the player is learning. If there is none, and he is ready to learn one, explains the academy to a manager who doesn't know it.
    /// </summary>
    protected void Welcome()
    {
        if (!View.Shown || !View.ShowsTraits || !IsOwn || !View.Traits.Part.HasContents) return;
        if (trees.Studied is { } studied && renewTrait == null) View.Traits.Tree.Choose(studied);
        // only for a manager who doesn't know the academy yet
        else if (Player.IsEligibleToUnlockCharacteristic && !Game.Told.Has(ToEliteAcademy.Welcome)) Game.Assistant.Advise(PlayerLessons.Specialist);
    }

    protected void SwitchMark() => Run(async () =>
    {
        await Mark();
        TellMark();
    });

    void ShowTrait(SkillCharacteristics trait)
    {
        var more = Show(new TraitView());
        more.Trait.Learnt = Show;
        new TraitDesk(this, _ => Show()).Wire(more.Trait.Actions, more.Trait.Stage, () => new(Player, trait, trees));
        renewTrait = () =>
        {
            if (more.Destroyed) return;
            trait = trees.Find(trait.Type) ?? trait;
            more.Trait.Show(Player, trait, trees);
        };
        renewTrait();
    }

    protected void ChooseAnother()
    {
        if (Profile.Players.Count < 2) return;
        Game.Dialogs.ChoosePlayer(
            Profile.Players, player => Game.Go(new ToPlayer(player.Id, Section: View.Section)),
            Profile.Players.Find(player => player.Id == Player.Id));
    }

    /// <summary>Sends the request of a popup, closes the popup, and shows the player's new data.</summary>
    async Task Finish(PopupView popup, Address<ResponseDataModel> address)
    {
        if (await Request(address) is not { } answer) return;
        popup.Leave();
        Game.Dialogs.ShowToast(answer);
        Show();
    }

    protected void Improve()
    {
        // a player on sale still trains with the others, but his club can't spend anything on him any more
        if (Profile.ActiveTransfer.Id > 0)
        {
            var training = new ToTraining(Args.Id);
            if (Game.Admits(training)) Game.Go(training);
            return;
        }
        var ways = Show(new ImproveView(Player));
        Lead(ways.Training, Feature.Training, new ToTraining(Args.Id));
        Lead(ways.Coach, Feature.PersonalCoach, new ToPersonalCoach(Args.Id), "PLAYER_PERSONAL_COACH_CLICKED");
        ways.Machine.Active = Profile.CanUseTimeMachine;
        ways.Machine.Pressed = () =>
        {
            ways.Leave();
            Travel();
        };
        if (IsLedToMachine) Game.Assistant.PointAt(ways.Machine, Direction.Up);

        void Lead(WayCard card, Feature feature, Route route, string? log = null)
        {
            card.OpensAt = Game.OpensAt(feature);
            card.Pressed = () =>
            {
                if (log != null) Game.Events.LogPurchase(log);
                if (Game.Admits(route)) card.Go(route);
            };
        }
    }
}
