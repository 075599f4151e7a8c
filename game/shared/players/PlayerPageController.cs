namespace Vantrel.Game;

/// <summary>What can be done with a player wherever a page shows him: on his own page, or while he is on sale.</summary>
public abstract class PlayerPageController<TView, TWay> : BaseController<TView, TWay> where TView : View, new() where TWay : Way
{
    protected PlayerProfileData Profile { get; set; } = new();

    protected Player Player => Profile.Player;

    /// <summary>Who is borrowed stays somebody else's.</summary>
    protected bool IsOwn => Player.TeamId == Game.Manager.ClubId && !Player.IsLoanPlayer;

    protected bool IsMember => Game.Manager.IsMember;
    protected bool IsMarked => Profile.BookmarkId != -1;

    /// <inheritdoc cref="MembershipOffer.AdmitsMember"/>
    protected bool IsOpen(string logged, int chapter, string feature) => Game.AdmitsMember(logged, chapter, feature);

    /// <summary>What he has learnt only his own club reads.</summary>
    protected async Task ShowCareer(CareerPath career)
    {
        // what can be chosen begins with all that he has done
        var all = Profile.PlayerStatisticsOptions.FirstOrDefault() ?? new();
        var done = await Request(ApiHelper.GetPlayerStatistics(Player.Id, all.ActionItemType, all.ActionId), quiet: true);
        var moves = await Request(ApiHelper.GetPlayerTransferHistoryData(Player.Id), quiet: true);
        var learnt = IsOwn ? await Request(ApiHelper.GetPlayerTrainingHistoryData(Player.Id), quiet: true) : new();
        if (done != null && moves != null && learnt != null)
            career.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, learnt.Logs);
    }

    /// <summary>What else a manager can do about somebody who is on sale.</summary>
    /// <param name="report">Null: there is nothing suspicious about it.</param>
    protected void ChooseAction(Func<Task>? report)
    {
        List<(string Text, Action Do)> actions =
        [
            ("His page", () => Page.Go(new ToPlayer(Player.Id))), ("Compare", () => Run(Compare)), ("Add to compare", KeepForComparing),
            (IsMarked ? "Remove bookmark" : "Bookmark", () => Run(Mark)), ("Share", Share),
        ];
        if (report != null) actions.Add(("Report cheating", () => Run(report)));
        Game.Dialogs.Choose($"Player ID: {Player.Id}", actions, action => action.Do(), name: action => action.Text);
    }

    /// <summary>With somebody of the squad or, while he is on sale, with others who were on sale.</summary>
    protected async Task Compare()
    {
        if (await Request(ApiHelper.GetPlayerListAfterSorting(0, "name")) is not { } squad) return;
        var kept = Player.IsOnSale() ? new ComparedPlayers(Game).All : [];
        // whoever has been signed since then stands in the squad as he is now
        var strangers = kept.ExceptBy(squad.Players.Select(own => own.Id), other => other.Id);
        List<Player> others = [.. strangers.Concat(squad.Players).Where(other => other.Id != Player.Id)];
        if (others.Count == 0)
        {
            Game.Dialogs.ShowToast("There is nobody to compare him with.");
            return;
        }
        var rival = others.Find(other => other.MainCraft() == Player.MainCraft()) ?? others[0];
        var compared = Show(new PlayerCompareView());
        compared.Show(Player, rival);
        compared.Rival.Pressed = () =>
            Game.Dialogs.ChoosePlayer(others, other => compared.Show(Player, rival = other), rival, isWanted: other => !squad.Players.Contains(other));
    }

    protected void KeepForComparing() =>
        Game.Dialogs.ShowToast(new ComparedPlayers(Game).Add(Player) ? "Player added!" : "Player already added to compare list");

    protected async Task Mark()
    {
        if (IsOpen("CORVY_BOOKMARK_PLAYER_CLICKED", 5, "Bookmark_player")) Profile.BookmarkId = await SwitchBookmark("Player", Player.Id, Profile.BookmarkId);
    }

    /// <summary>Others find him by his number.</summary>
    protected void Share()
    {
        Game.Events.Log($"{(Profile.ActiveTransfer.Id > 0 ? "AUCTION" : "SQUAD")}_PLAYER_SHARE_CLICKED");
        Page.Screen!.Clipboard.Text =
            $"{Player.Name}\n{Player.GetShareDescription()}\nPlayer ID: {Player.Id}\n{Game.Server.LinkTo(Player.GetShareUrl)}".TrimEnd();
        Game.Dialogs.ShowToast("What makes him special is on the clipboard. Paste it wherever you like!");
    }
}
