namespace Vantrel.Game;

/// <summary>
/// The base class for pages about one player, whether or not he is for sale. Lets the manager compare, bookmark and
/// share him.
/// </summary>
public abstract class PlayerPageControllerBase<TView, TRoute> : BaseController<TView, TRoute>
    where TView : View, new()
    where TRoute : Route
{
    /// <summary>The ID that stands for no bookmark.</summary>
    const int NoBookmark = -1;

    protected PlayerProfileData Profile { get; set; } = new();

    protected Player Player => Profile.Player;

    /// <summary>Whether the player belongs to the manager's club. Players on loan don't.</summary>
    protected bool IsOwn => Player.TeamId == Game.Manager.ClubId && !Player.IsLoanPlayer;

    protected bool IsMember => Game.Manager.IsMember;
    protected bool IsBookmarked => Profile.BookmarkId != NoBookmark;

    /// <inheritdoc cref="MembershipOffer.CheckMembership"/>
    protected bool CheckMembership(string eventType, int groupId, string feature) =>
        Game.CheckMembership(eventType, groupId, feature);

    /// <summary>Loads and shows the player's career. Only the player's own club can see the training history.</summary>
    protected async Task ShowCareer(CareerPath career)
    {
        var allMatches = Profile.FiguresOptions.FirstOrDefault() ?? new();
        var statistics = await Request(
            ApiHelper.GetPlayerStatistics(Player.Id, allMatches.Type, allMatches.SeasonId),
            quiet: true
        );
        var transfers = await Request(ApiHelper.GetPlayerTransferHistoryData(Player.Id), quiet: true);
        var training = IsOwn ? await Request(ApiHelper.GetPlayerTrainingHistoryData(Player.Id), quiet: true) : new();
        if (statistics == null || transfers == null || training == null)
            return;
        var figures = CareerPath.FiguresOf(Player, statistics.Figures);
        career.Show(Player, figures, transfers.Transfers, training.LevelLogs);
    }

    /// <summary>Shows a menu of the less common actions for a player who is for sale.</summary>
    /// <param name="report">Reports cheating; null to leave this action out of the menu.</param>
    protected void ShowActions(Func<Task>? report)
    {
        List<(string Text, Action Run)> actions =
        [
            ("Player page", () => RootView.Go(new ToPlayer(Player.Id))),
            ("Compare", () => Run(Compare)),
            ("Add to compare", SaveForComparison),
            (IsBookmarked ? "Remove bookmark" : "Bookmark", () => Run(ToggleBookmark)),
            ("Share", Share),
        ];
        if (report != null)
            actions.Add(("Report cheating", () => Run(report)));
        Game.Dialogs.Choose($"Player ID: {Player.Id}", actions, action => action.Run(), name: action => action.Text);
    }

    /// <summary>
    /// Lets the manager compare the player with one from their squad or, if he is for sale, with one saved from an
    /// earlier auction.
    /// </summary>
    protected async Task Compare()
    {
        if (await Request(ApiHelper.GetSortedPlayerList(0, "name")) is not { } squad)
            return;
        var others = ListOthers(squad.Players);
        if (others.Count == 0)
        {
            Game.Dialogs.ShowToast("There is nobody to compare him with.");
            return;
        }

        var rival = others.Find(other => other.GetMainDiscipline() == Player.GetMainDiscipline()) ?? others[0];
        var comparison = Show(new PlayerCompareView());
        comparison.Show(Player, rival);
        comparison.RivalButton.Pressed = () =>
            Game.Dialogs.ChoosePlayer(others, ShowRival, rival, isWanted: other => !squad.Players.Contains(other));

        void ShowRival(Player newRival)
        {
            rival = newRival;
            comparison.Show(Player, rival);
        }
    }

    /// <summary>Returns the players with whom this one can be compared.</summary>
    List<Player> ListOthers(List<Player> squad)
    {
        var savedPlayers = Player.IsOnSale() ? new ComparedPlayers(Game).All : [];
        // saved players who have since joined the squad are left out, because the squad's data is newer
        var strangers = savedPlayers.ExceptBy(squad.Select(own => own.Id), other => other.Id);
        return [.. strangers.Concat(squad).Where(other => other.Id != Player.Id)];
    }

    protected void SaveForComparison()
    {
        bool isNew = new ComparedPlayers(Game).Add(Player);
        Game.Dialogs.ShowToast(isNew ? "Player added!" : "This player has already been added to the compare list");
    }

    protected async Task ToggleBookmark()
    {
        if (CheckMembership("CORVY_BOOKMARK_PLAYER_CLICKED", MemberFeatureGroup.Account, "Bookmark_player"))
            Profile.BookmarkId = await ToggleBookmark("Player", Player.Id, Profile.BookmarkId);
    }

    /// <summary>
    /// Copies a description of the player to the clipboard, with the ID that lets other managers find him.
    /// </summary>
    protected void Share()
    {
        bool isInAuction = Profile.Auction.Id > 0;
        Game.Events.Log(isInAuction ? "AUCTION_PLAYER_SHARE_CLICKED" : "SQUAD_PLAYER_SHARE_CLICKED");
        string description = $"{Player.Name}\n{Player.GetShareDescription()}\nPlayer ID: {Player.Id}";
        string link = Game.Server.GetWebsiteLink(Player.GetShareUrl);
        RootView.Screen!.Clipboard.Text = $"{description}\n{link}".TrimEnd();
        Game.Dialogs.ShowToast("His details have been copied. Paste them wherever you like!");
    }
}
