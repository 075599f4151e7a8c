namespace Vantrel.Game;

/// <summary>Controls a player's page, whatever its layout: loads his data, and handles the manager's actions.</summary>
public abstract partial class ProfileControllerBase<TView> : PlayerPageControllerBase<TView, ToPlayer>
    where TView : LoadedView, IProfileView, new()
{
    /// <summary>The player's traits: those that he has learnt, and those that he can still learn.</summary>
    TraitTreesData traitTrees = new();

    /// <summary>Refreshes the popup that shows a trait. Null until one has been opened.</summary>
    Action? refreshTrait;

    /// <summary>The name of the player's club, and whether he is on loan.</summary>
    protected string ClubText
    {
        get
        {
            string club = Profile.Team.Id > 0 ? Profile.Team.Name : "No club yet";
            return Player.IsLoanPlayer ? $"{club}, on loan" : club;
        }
    }

    bool IsForSale => Profile.Auction.Id > 0;

    protected abstract void WireButtons();

    protected abstract void ShowProfile(PlayerProfileData data);

    /// <summary>Shows whether the player is bookmarked.</summary>
    protected abstract void UpdateBookmark();

    protected override void OnStart()
    {
        WireButtons();
        View.RenameOffer.Pressed = Rename;
        View.RenameOffer.CountdownCompleted = Refresh;
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Args.Id));
        View.Traits.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Traits.Trees.Changed += _ => View.Traits.Show(Player, traitTrees, View.Traits.IsBowlingSelected);
        View.Traits.Tree.Changed += ShowTrait;

        if (Args.Section > 0)
            View.Section = Args.Section;
        if (Args.OpenAcademyPage)
            View.OpenTraits();
        ReportVisit();
        // the player may play a match, or come back from a loan, while the page is open
        AutoRefresh(Refresh);
    }

    /// <summary>Tells the server where the manager has come from, if that matters.</summary>
    void ReportVisit()
    {
        if (Args.ComingFromAuctionListPage)
            Game.Events.LogForNewManager("AUCTION_PLAYER_DETAILS_VISITED");
        if (Args.IsFromTask)
            Game.Server.SendAndForget(ApiHelper.MarkEliteAcademyUrgentTaskClicked(Args.Id));
    }

    protected void Refresh()
    {
        // the server counts each request from the auctions as a view, so reloading the page mustn't look like one
        bool opensAuction = Args.ComingFromAuctionListPage && !View.Part.HasContents;
        Load(View, ApiHelper.GetPlayerProfile(Args.Id, opensAuction), ShowPlayer, refused: OnRefused);
    }

    void ShowPlayer(PlayerProfileData data)
    {
        // remember the request that reloads the page, because refreshing the same player needs no loading indicator
        View.Part.Source = ApiHelper.GetPlayerProfile(Args.Id, fromAuction: false);
        Profile = data;
        ShowProfile(data);
        UpdateBookmark();
        View.RenameOffer.Show(data.TimeLeftForPlayerRename, data.GlintcoinsToRename);
        string whyLocked = GetWhyAcademyLocked();
        View.Traits.WhyLocked = whyLocked;
        if (whyLocked == "")
            LoadTraits();
        Run(() => ShowCareer(View.Career));
        ExplainPage();
    }

    /// <summary>
    /// Returns the reason why the manager can't use the Elite Academy for this player; empty if they can.
    /// </summary>
    string GetWhyAcademyLocked()
    {
        if (Player.IsLoanPlayer)
            return "He's on loan. The Elite Academy will have to wait until he's back home.";
        if (!IsOwn)
            return "Only the owner of this player can access this";
        return Game.LockedUntilLevel(Feature.EliteAcademy) is { } level
            ? $"The Elite Academy is unlocked at level {level}"
            : "";
    }

    void ExplainPage()
    {
        bool isLedByLesson = Args.ShowTimeMachineTutorial || Args.OpenAcademyPage;
        if (Profile.CanUseTimeMachine && Args.ShowTimeMachineTutorial)
            Teach(PlayerLessons.TimeMachine, View);
        else if (Profile.CanUseTimeMachine && NeedsTimeMachine)
            Game.Assistant.PointAt(View.Improve, Direction.Down);
        // skip the lesson about the page if the manager was led here for another lesson
        else if (IsOwn && !isLedByLesson)
            Teach(PlayerLessons.Player, View);
    }

    /// <summary>
    /// Leaves the page if the player doesn't exist any more, for example because he was for sale, and nobody bid for
    /// him.
    /// </summary>
    void OnRefused(ApiResponse refusal)
    {
        if (!View.Part.HasContents || refusal.Status != ResponseStatus.Error)
            return;
        Game.Dialogs.ShowToast(refusal);
        GoBack();
    }

    void LoadTraits() => Load(View.Traits, ApiHelper.GetTraitTrees(Args.Id), ShowTraits);

    void ShowTraits(TraitTreesData data)
    {
        bool isReload = traitTrees.Batting.Tier1.Count > 0;
        // when reloading, keep the selected tree, because the manager may just have changed one of its traits
        bool showsBowling = isReload ? View.Traits.IsBowlingSelected : IsBowlingMoreRelevant(data.TraitInTraining);
        traitTrees = data;
        traitTrees.StartCountdown(RootView.Screen!.Time.Real);
        View.Traits.Show(Player, traitTrees, showsBowling);
        refreshTrait?.Invoke();
        IntroduceTraits();
    }

    bool IsBowlingMoreRelevant(PlayerTrait? traitInTraining) =>
        traitInTraining != null ? traitInTraining.TreeType == "bowling" : Player.GetRole() == PlayerRole.Bowler;

    /// <summary>
    /// Opens the trait that the player is learning. If there is none, and he is ready to learn one, explains the
    /// academy to a manager who doesn't know it.
    /// </summary>
    protected void IntroduceTraits()
    {
        bool areTraitsVisible = View.IsVisible && View.ShowsTraits && View.Traits.Part.HasContents;
        if (!areTraitsVisible || !IsOwn)
            return;
        bool hasOpenedTrait = refreshTrait != null;
        if (traitTrees.TraitInTraining is { } traitInTraining && !hasOpenedTrait)
            View.Traits.Tree.Select(traitInTraining);
        else if (Player.CanLearnTrait && !Game.SeenHints.Has(ToEliteAcademy.IntroSeenKey))
            Game.Assistant.Advise(PlayerLessons.Specialist);
    }

    protected void OnBookmarkPressed() =>
        Run(async () =>
        {
            await ToggleBookmark();
            UpdateBookmark();
        });

    void ShowTrait(PlayerTrait trait)
    {
        var popup = Show(new TraitPopup());
        popup.Trait.StudyCompleted = Refresh;
        var actionHandler = new TraitActionHandler(this, _ => Refresh());
        actionHandler.Wire(popup.Trait.Actions, popup.Trait.Stage, () => new(Player, FindCurrentTrait(), traitTrees));
        refreshTrait = () =>
        {
            if (!popup.IsDestroyed)
                popup.Trait.Show(Player, FindCurrentTrait(), traitTrees);
        };
        refreshTrait();

        // the trees may have been loaded again since the popup was opened
        PlayerTrait FindCurrentTrait() => traitTrees.Find(trait.Type) ?? trait;
    }

    protected void ChooseOtherPlayer()
    {
        if (Profile.Squad.Count < 2)
            return;
        var shownPlayer = Profile.Squad.Find(player => player.Id == Player.Id);
        Game.Dialogs.ChoosePlayer(
            Profile.Squad,
            player => Game.Go(new ToPlayer(player.Id, Section: View.Section)),
            shownPlayer
        );
    }

    /// <summary>
    /// Sends a request from a popup. If it succeeds, closes the popup, and shows the player's new data.
    /// </summary>
    async Task SendAndClose(PopupView popup, ApiRequest<ApiResponse> request)
    {
        if (await Request(request) is not { } answer)
            return;
        popup.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }

    /// <summary>Lets the manager choose how to improve the player.</summary>
    protected void ShowImprovements()
    {
        var training = new ToTraining(Args.Id);
        // training is the only way to improve a player who is for sale, because his club can't spend anything on him
        // any more
        if (IsForSale)
        {
            if (Game.CheckUnlocked(training))
                Game.Go(training);
            return;
        }

        var view = Show(new ImproveView(Player));
        WireCard(view.Training, Feature.Training, training);
        WireCard(view.Coach, Feature.PersonalCoach, new ToPersonalCoach(Args.Id), "PLAYER_PERSONAL_COACH_CLICKED");
        view.TimeMachine.Active = Profile.CanUseTimeMachine;
        view.TimeMachine.Pressed = () =>
        {
            view.ClosePopup();
            OpenTimeMachine();
        };
        if (NeedsTimeMachine)
            Game.Assistant.PointAt(view.TimeMachine, Direction.Up);
    }

    /// <summary>Makes a card lead to a page, or show the manager level that unlocks the page.</summary>
    /// <param name="eventName">The event to log when the card is pressed, if any.</param>
    void WireCard(ImprovementCard card, Feature feature, Route route, string? eventName = null)
    {
        card.LockedUntilLevel = Game.LockedUntilLevel(feature);
        card.Pressed = () =>
        {
            if (eventName != null)
                Game.Events.LogSalesEvent(eventName);
            if (Game.CheckUnlocked(route))
                card.Go(route);
        };
    }
}
