namespace Vantrel.Game;

public sealed class PlayerController : BaseController<PlayerView, ToPlayer>
{
    PlayerProfileData data = new();

    Player Player => data.Player;
    bool IsOwn => Player.TeamId == Game.CurrentUserData?.TeamId;
    bool IsMember => Game.CurrentUserData is { IsCorvalant: true };

    protected override void Start()
    {
        View.SellButton.Pressed = Sell;
        View.ImproveButton.Pressed = Improve;
        View.CompareButton.Pressed = View.Contract.Compare.Pressed = () => Run(Compare);
        View.MarkButton.Pressed = View.Contract.Mark.Pressed = () => Run(Mark);
        View.Contract.NameButton.Pressed = Rename;
        View.Contract.NumberButton.Pressed = ChooseNumber;
        View.Contract.Release.Pressed = Release;
        View.Contract.Prices.Pressed = () => Game.Go(new ToMarketResearch());
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        Show();
    }

    protected override void ShownAgain() => Show();

    void Show() => Load<PlayerProfileData>(View, ApiHelper.PlayerProfileUrl(Given.Id, Given.ComingFromAuctionListPage), Show);

    void Show(PlayerProfileData data)
    {
        this.data = data;
        View.Show(Player, IsOwn);
        View.Contract.Share.Active = View.Contract.ColourButton.Active = false;
        View.Traits.Close("The academy that teaches traits hasn't opened yet.");
        TellMark();
        View.Note = IsOwn ? "" : data.Team.Id > 0 ? $"Plays for {data.Team.Name}" : "He has no club yet";
        Run(async () =>
        {
            var done = await Request<PlayerProfileData>(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
            var moves = await Request<PlayerProfileData>(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
            var learnt = IsOwn ? await Request<PlayerProfileData>(ApiHelper.GetPlayerTrainingHistoryData(Given.Id), quiet: true) : new();
            if (done != null && moves != null && learnt != null)
                View.Career.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, learnt.Logs);
        });
    }

    void Sell()
    {
        if (data.ActiveTransfer.Id > 0)
        {
            Game.Go(new ToPlayerAuction(Given.Id));
            return;
        }
        var sale = Show(new SellView());
        int duration = 0;
        sale.Show(Player, data.CountOfPlayersSold, most: 25);
        sale.ShowDurations([.. data.DurationHrsOptions.Select(option => option.Key)], [data.AgentFeeMsg24, data.AgentFeeMsg48, data.AgentFeeMsg72], duration);
        sale.DurationChosen = chosen => duration = chosen;
        sale.KeepButton.Pressed = sale.Leave;
        sale.SellButton.Pressed = () => Run(async () =>
        {
            KeyValuePair<string, string>[] form =
                [new("player_id", $"{Given.Id}"), new("selling_price", sale.Price.Text), new("duration_hrs", $"{data.DurationHrsOptions[duration].Value}")];
            await Finish(sale, ApiHelper.SubmitSell(), form);
        });
    }

    /// <summary>Does what a popup asks, and shows the player as he is now.</summary>
    async Task Finish(PopupView? popup, Address address, IEnumerable<KeyValuePair<string, string>>? form = null)
    {
        if (await Request<ResponseDataModel>(address, form) is not { } answer) return;
        popup?.Leave();
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Show();
    }

    void Improve()
    {
        var ways = Show(new ImproveView { Player = Player.GetDisplayName() });
        Wire(ways.Training, new ToTraining());
        Wire(ways.Coach, new ToPersonalCoach(Given.Id));
        ways.Machine.Active = false;
    }

    async Task Compare()
    {
        if (await Request<AuctionMySquadList>(ApiHelper.AuctionMySquad()) is not { } answer) return;
        var others = answer.PlayersData.FindAll(player => player.Id != Given.Id);
        var compared = Show(new PlayerCompareView());
        compared.Show(Player, others.Find(other => other.MainCraft() == Player.MainCraft()) ?? others[0]);
        compared.Rival.Pressed = () => Game.Dialogs.ShowDropdownPopover(
            "Select Player", others.Select(other => other.Name), dismissAllowed: true, chosen => compared.Show(Player, others[chosen]));
    }

    async Task Mark()
    {
        if (!IsMember)
        {
            Game.Events.LogPurchase("CORVY_BOOKMARK_PLAYER_CLICKED");
            Game.Go(new ToMemberFeatures(5, "Bookmark_player"));
            return;
        }
        if (data.BookmarkId == -1)
        {
            KeyValuePair<string, string>[] form = [new("action_type", "Player"), new("action_id", $"{Given.Id}")];
            if (await Request<CreateBookmarkResponse>(ApiHelper.CreateBookmark(), form) is not { } made) return;
            data.BookmarkId = made.BookmarkId;
        }
        else
        {
            if (await Request<ResponseDataModel>(ApiHelper.RemoveBookmark(), [new("id", $"{data.BookmarkId}")]) == null) return;
            data.BookmarkId = -1;
        }
        TellMark();
    }

    void TellMark()
    {
        bool isMarked = View.Contract.IsMarked = data.BookmarkId != -1;
        (View.MarkButton.Text, View.MarkButton.Icon) = isMarked ? ("Bookmarked", Icon.Bookmark) : ("Bookmark", Icon.BookmarkOutline);
    }

    void Rename()
    {
        var names = Show(new RenameView());
        names.Show(Player, data.RenameCreditsCost);
        names.SaveButton.Pressed = () =>
        {
            if (names.First.Text.Trim() == "") Game.Dialogs.ShowToast("Please Enter First Name!");
            else if (names.Last.Text.Trim() == "") Game.Dialogs.ShowToast("Please Enter Last Name!");
            else Run(() => Finish(names, ApiHelper.CreateRenameRequest(Given.Id, names.First.Text, names.Last.Text)));
        };
    }

    void ChooseNumber()
    {
        if (!IsMember)
        {
            Game.Events.LogPurchase("CORVY_JERSEY_NO_CLICKED");
            Game.Go(new ToMemberFeatures(4, "jersey_number"));
            return;
        }
        var numbers = Show(new ShirtNumberView());
        numbers.Show(Player);
        numbers.SaveButton.Pressed = () => Run(() => Finish(numbers, ApiHelper.UpdateJerseyNumber(Given.Id), [new("jersey_number", $"{numbers.Chosen}")]));
    }

    void Release() => Game.Dialogs.ShowConfirmationDialog(
        "Fire", $"Are you sure you want to Fire {Player.Name}? This action cannot be undone.", "Yes", "Cancel", () => Run(Fire), null);

    async Task Fire()
    {
        if (await Request<ResponseDataModel>(ApiHelper.SubmitFire(), [new("id", $"{Given.Id}")]) is not { } answer) return;
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Game.Go(new ToPlayers());
    }
}
