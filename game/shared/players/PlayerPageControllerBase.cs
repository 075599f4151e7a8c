namespace Vantrel.Game;

/// <summary>
/// The base class for pages about one player, whether or not he is for sale. Lets the manager compare, bookmark and
/// share him.
/// </summary>
public abstract class PlayerPageControllerBase<TView, TRoute> : BaseController<TView, TRoute>
    where TView : View, new()
    where TRoute : Route
{
    protected PlayerProfileData Profile { get; set; } = new();

    protected Player Player => Profile.Player;

    /// <summary>Whether the player belongs to the manager's club. Players on loan don't.</summary>
    protected bool IsOwn => Player.TeamId == Game.Manager.ClubId && !Player.IsLoanPlayer;

    protected bool IsMember => Game.Manager.IsMember;
    protected bool IsBookmarked => Profile.BookmarkId != -1;

    /// <inheritdoc cref="MembershipOffer.CheckMembership"/>
    protected bool CheckMembership(string logged, int chapter, string feature) =>
        Game.CheckMembership(logged, chapter, feature);

    /// <summary>Loads and shows the player's career. Only the player's own club can see the training history.</summary>
    protected async Task ShowCareer(CareerPath career)
    {
        // the first option covers all of the player's matches
        var all = Profile.FiguresOptions.FirstOrDefault() ?? new();
        var statistics = await Request(ApiHelper.GetPlayerStatistics(Player.Id, all.Type, all.SeasonId), quiet: true);
        var transfers = await Request(ApiHelper.GetPlayerTransferHistoryData(Player.Id), quiet: true);
        var training = IsOwn ? await Request(ApiHelper.GetPlayerTrainingHistoryData(Player.Id), quiet: true) : new();
        if (statistics != null && transfers != null && training != null)
            career.Show(
                Player,
                CareerPath.FiguresOf(Player, statistics.Figures),
                transfers.Transfers,
                training.LevelLogs
            );
    }

    /// <summary>Shows a menu of the less common actions for a player who is for sale.</summary>
    /// <param name="report">Reports cheating; null to leave this action out of the menu.</param>
    protected void ShowActions(Func<Task>? report)
    {
        List<(string Text, Action Do)> actions =
        [
            ("Player page", () => RootView.Go(new ToPlayer(Player.Id))),
            ("Compare", () => Run(Compare)),
            ("Add to compare", SaveForComparison),
            (IsBookmarked ? "Remove bookmark" : "Bookmark", () => Run(ToggleBookmark)),
            ("Share", Share),
        ];
        if (report != null)
            actions.Add(("Report cheating", () => Run(report)));
        Game.Dialogs.Choose($"Player ID: {Player.Id}", actions, action => action.Do(), name: action => action.Text);
    }

    /// <summary>
    /// Lets the manager compare the player with one from their squad or, if he is for sale, with one saved from an
    /// earlier auction.
    /// </summary>
    protected async Task Compare()
    {
        if (await Request(ApiHelper.GetSortedPlayerList(0, "name")) is not { } squad)
            return;
        var kept = Player.IsOnSale() ? new ComparedPlayers(Game).All : [];
        // saved players who have since joined the squad are left out, because the squad's data is newer
        var strangers = kept.ExceptBy(squad.Players.Select(own => own.Id), other => other.Id);
        List<Player> others = [.. strangers.Concat(squad.Players).Where(other => other.Id != Player.Id)];
        if (others.Count == 0)
        {
            Game.Dialogs.ShowToast("There is nobody to compare him with.");
            return;
        }
        var rival = others.Find(other => other.MainDiscipline() == Player.MainDiscipline()) ?? others[0];
        var compared = Show(new PlayerCompareView());
        compared.Show(Player, rival);
        compared.RivalButton.Pressed = () =>
            Game.Dialogs.ChoosePlayer(
                others,
                other => compared.Show(Player, rival = other),
                rival,
                isWanted: other => !squad.Players.Contains(other)
            );
    }

    protected void SaveForComparison() =>
        Game.Dialogs.ShowToast(
            new ComparedPlayers(Game).Add(Player)
                ? "Player added!"
                : "This player has already been added to the compare list"
        );

    protected async Task ToggleBookmark()
    {
        if (CheckMembership("CORVY_BOOKMARK_PLAYER_CLICKED", 5, "Bookmark_player"))
            Profile.BookmarkId = await ToggleBookmark("Player", Player.Id, Profile.BookmarkId);
    }

    /// <summary>
    /// Copies a description of the player to the clipboard, with the ID that lets other managers find him.
    /// </summary>
    protected void Share()
    {
        Game.Events.Log($"{(Profile.Auction.Id > 0 ? "AUCTION" : "SQUAD")}_PLAYER_SHARE_CLICKED");
        RootView.Screen!.Clipboard.Text =
            $"{Player.Name}\n{Player.GetShareDescription()}\nPlayer ID: {Player.Id}\n{Game.Server.WebsiteLink(Player.GetShareUrl)}".TrimEnd();
        Game.Dialogs.ShowToast("His details have been copied. Paste them wherever you like!");
    }
}
