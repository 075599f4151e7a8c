namespace Vantrel.Game;

/// <summary>A player's own page, however it looks: what his club does with him, and how he gets better.</summary>
public abstract partial class ProfileController<TView> : PlayerPageController<TView, ToPlayer> where TView : LoadedView, IProfileView, new()
{
    /// <summary>Whose he is, in a few words.</summary>
    protected string Belongs => (Profile.Team.Id > 0 ? Profile.Team.Name : "No club yet") + (Player.IsLoanPlayer ? ", on loan" : "");

    /// <summary>What he has learnt, and can learn.</summary>
    SkillTreeData trees = new();

    /// <summary>Shows the trait above the page as it is now; null: none has been opened yet.</summary>
    Action? renewTrait;

    protected abstract void Wire();

    protected abstract void Show(PlayerProfileData data);

    /// <summary>Shows whether he is bookmarked.</summary>
    protected abstract void TellMark();

    protected override void Start()
    {
        Wire();
        View.RenameOffer.Pressed = Rename;
        View.RenameOffer.Over = Show;
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        View.Traits.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Traits.Trees.Changed += tree => View.Traits.Show(Player, trees, bowling: tree == 1);
        View.Traits.Tree.Changed += ShowTrait;
        if (Given.ComingFromAuctionListPage) Game.Events.LogNewUser("AUCTION_PLAYER_DETAILS_VISITED");
        if (Given.Section > 0) View.Section = Given.Section;
        if (Given.OpenAcademyPage) View.OpenTraits();
        if (Given.FromMyTask) Game.Server.Tell(ApiHelper.MarkEliteAcademyUrgentTaskClicked(Given.Id));
        // he may play, or come home, while somebody looks
        FollowOwn(Show);
    }

    /// <summary>Asks how he is now.</summary>
    protected void Show() => Load(View, ApiHelper.PlayerProfileUrl(Given.Id, Given.ComingFromAuctionListPage), data =>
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
        if (data.CanUseTimeMachine && Given.ShowTimeMachineTutorial) Teach(PlayerLessons.TimeMachine, View);
        else if (data.CanUseTimeMachine && IsLedToMachine) Game.Assistant.PointAt(View.Improve, Direction.Down);
        // who comes for something hears of nothing else
        else if (IsOwn && !Given.ShowTimeMachineTutorial && !Given.OpenAcademyPage) Teach(PlayerLessons.Player, View);
    }, refused: Leave);

    /// <summary>He may leave the game while somebody looks, as when nobody bids for him.</summary>
    void Leave(ResponseDataModel refusal)
    {
        if (!View.Part.HasContents || refusal.Status != AnswerStatus.Error) return;
        Game.Dialogs.ShowToast(refusal);
        LeadBack();
    }

    void ShowTraits() => Load(View.Traits, ApiHelper.GetPlayerSkillTree(Given.Id), data =>
    {
        // whoever has done something about a trait goes on looking at its tree
        bool bowls = trees.Batting.Tier1.Count > 0 ? View.Traits.Trees.Chosen == 1
            : data.Studied is { } studied ? studied.TreeType == "bowling" : Player.GetClassification() == PlayerRole.Bowler;
        trees = data;
        trees.CountFrom(Page.Screen!.Time.Real);
        View.Traits.Show(Player, trees, bowls);
        renewTrait?.Invoke();
        Welcome();
    });

    /// <summary>What he learns now opens by itself. Whoever sees for the first time what one of his players can learn is told of it.</summary>
    protected void Welcome()
    {
        if (!View.Shown || !View.ShowsTraits || !IsOwn || !View.Traits.Part.HasContents) return;
        if (trees.Studied is { } studied && renewTrait == null) View.Traits.Tree.Choose(studied);
        // who knows the academy isn't welcomed there once more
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

    /// <summary>Does what a popup asks, and shows the player as he is now.</summary>
    async Task Finish(PopupView popup, Address<ResponseDataModel> address)
    {
        if (await Request(address) is not { } answer) return;
        popup.Leave();
        Game.Dialogs.ShowToast(answer);
        Show();
    }

    protected void Improve()
    {
        // he trains with the others until he goes, but his club spends nothing on him any more
        if (Profile.ActiveTransfer.Id > 0)
        {
            var training = new ToTraining(Given.Id);
            if (Game.Admits(training)) Game.Go(training);
            return;
        }
        var ways = Show(new ImproveView(Player));
        Lead(ways.Training, Feature.Training, new ToTraining(Given.Id));
        Lead(ways.Coach, Feature.PersonalCoach, new ToPersonalCoach(Given.Id), "PLAYER_PERSONAL_COACH_CLICKED");
        ways.Machine.Active = Profile.CanUseTimeMachine;
        ways.Machine.Pressed = () =>
        {
            ways.Leave();
            Travel();
        };
        if (IsLedToMachine) Game.Assistant.PointAt(ways.Machine, Direction.Up);

        void Lead(WayCard card, Feature feature, Way way, string? log = null)
        {
            card.OpensAt = Game.OpensAt(feature);
            card.Pressed = () =>
            {
                if (log != null) Game.Events.LogPurchase(log);
                if (Game.Admits(way)) card.Go(way);
            };
        }
    }
}
