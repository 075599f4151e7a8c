namespace Vantrel.Game;

public sealed class PlayerController : ProfileController<PlayerView>
{
    /// <summary>The section that shows them.</summary>
    const int Traits = 2;

    protected override void Start()
    {
        View.SellButton.Pressed = Sell;
        View.AuctionButton.Pressed = ShowAuction;
        View.ImproveButton.Pressed = Improve;
        View.CompareButton.Pressed = View.Contract.Compare.Pressed = () => Run(Compare);
        View.MarkButton.Pressed = View.Contract.Mark.Pressed = () => Run(async () =>
        {
            await Mark();
            TellMark();
        });
        View.Hero.Squad.Pressed = ChooseAnother;
        View.RenameOffer.Pressed = View.Contract.NameButton.Pressed = Rename;
        View.Contract.NumberButton.Pressed = ChooseNumber;
        View.Contract.ColourButton.Pressed = ChooseColours;
        View.Contract.Home.Pressed = () => Run(ChooseHome);
        View.Contract.Share.Pressed = Share;
        View.Contract.Release.Pressed = () => Run(Fire);
        View.Contract.Prices.Pressed = () =>
        {
            if (IsOpen("CORVY_MARKET_PRICE_CLICKED", 0, "player_market")) Game.Go(new ToMarketResearch(Given.Id));
        };
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        View.Sections.Changed += _ => Welcome();
        View.Traits.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.Traits.Trees.Changed += tree => View.Traits.Show(Player, Trees, bowling: tree == 1);
        View.Traits.Tree.Changed += ShowTrait;
        if (Given.OpenAcademyPage) View.Sections.Choose(Traits);
        if (Given.FromMyTask) Game.Server.Tell(ApiHelper.MarkEliteAcademyUrgentTaskClicked(Given.Id));
        Show();
    }

    protected override void Show(PlayerProfileData data)
    {
        View.Show(Player, IsOwn);
        View.Hero.IsOneOfMany = data.Players.Count > 1;
        View.RenameOffer.Show(data.TimeLeftForPlayerRename, data.RenameCreditsCost);
        View.Contract.Home.Active = data.ShowRegionChangeButton;
        View.Contract.NameButton.Active = data.CanBeRenamed;
        if (!IsOwn) View.Traits.Close("Only Owner of this Player can access this");
        else if (Game.OpensAt(Feature.EliteAcademy) is { } level) View.Traits.Close($"Elite Academy is unlocked at Level {level}");
        else Run(ShowTraits);
        TellMark();
        View.Note = $"Player Id: {Player.Id}{(IsOwn ? "" : $" · {(data.Team.Id > 0 ? data.Team.Name : "no club yet")}{(Player.IsLoanPlayer ? ", on loan" : "")}")}";
        Run(async () =>
        {
            var done = await Request(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
            var moves = await Request(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
            var learnt = IsOwn ? await Request(ApiHelper.GetPlayerTrainingHistoryData(Given.Id), quiet: true) : new();
            if (done != null && moves != null && learnt != null)
                View.Career.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, learnt.Logs);
        });
        if (!Given.ShowTimeMachineTutorial) Teach(PlayerLessons.Player, View);
        else if (Profile.CanUseTimeMachine) Teach(PlayerLessons.TimeMachine, View);
    }

    async Task ShowTraits()
    {
        if (!await LoadTraits()) return;
        View.Traits.Show(Player, Trees, bowling: Player.GetClassification() == "BOWLER");
        Welcome();
    }

    /// <summary>To whoever sees for the first time what one of his players can learn.</summary>
    void Welcome()
    {
        if (View.Sections.Chosen != Traits || !IsOwn || !Player.IsEligibleToUnlockCharacteristic || Game.OpensAt(Feature.EliteAcademy) != null) return;
        Game.Dialogs.Advise(PlayerLessons.Specialist);
    }

    void TellMark()
    {
        View.Contract.IsMarked = IsMarked;
        (View.MarkButton.Text, View.MarkButton.Icon) = IsMarked ? ("Bookmarked", Icon.Bookmark) : ("Bookmark", Icon.BookmarkOutline);
    }
}
