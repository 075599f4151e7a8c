/*
 * Carries out what the manager can do with the club shown or its manager, and shares its details.
 * The methods read the page last loaded into data, so their questions and limits are as recent as
 * that load. Those that send a request show its answer as a toast, and most then call Refresh,
 * because the server's change may affect what the page shows. WirePeople connects buttons on the
 * page itself, while ShowActions connects the others to its popup.
 */
namespace Vantrel.Game;

/// <summary>Actions that involve the manager of another club, such as following, inviting or blocking them.</summary>
public sealed partial class TeamController
{
    void WirePeople()
    {
        View.MessageButton.Pressed = () => Run(() => OpenChatWith(ClubId));
        View.FollowButton.Pressed = () => Run(ToggleFollowing);
    }

    async Task ToggleFollowing()
    {
        // A club that can't be followed counts as one that is followed already, so pressing the
        // button then unfollows it.
        bool isFollowing = !data.CanFollow;
        // Only unfollowing a friend asks for confirmation, because it also ends the friendship.
        if (isFollowing && data.IsFriend)
        {
            bool isConfirmed = await Game.Dialogs.Confirm(
                $"Unfollow {data.Team.User.UserName}?",
                "You'll no longer be friends.",
                "Stop following",
                "Keep following",
                loses: true
            );
            if (!isConfirmed)
                return;
        }
        // Uses the state read before the dialog opened, so the request matches the question even
        // if the page has been reloaded meanwhile.
        var request = isFollowing ? ApiHelper.UnfollowTeam(ClubId) : ApiHelper.FollowTeam(ClubId);
        if (await Request(request) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        // following or unfollowing may have started or ended a friendship
        Refresh();
    }

    /// <summary>Copies the club's name, its ID and a link to it to the clipboard.</summary>
    void Share()
    {
        Game.Events.Log("TEAM_SHARE_VIA_CLIPBOARD_CLICKED");
        var team = data.Team;
        string link = Game.Server.GetWebsiteLink(team.GetShareUrl);
        // The link comes last, so TrimEnd removes the line break that an empty link would leave
        // behind.
        RootView.Screen!.Clipboard.Text =
            $"{team.Name}\n{team.User.UserName} · {team.RegionName}\nClub ID: {team.Id}\n{link}".TrimEnd();
        Game.Dialogs.ShowToast("The club's details have been copied. Paste them wherever you like!");
    }

    /// <summary>
    /// Offers each amount from 1 up to what may be given: 1, 2 and 3 for a limit of 3, and nothing
    /// for 0. The limit can't be negative, or Range throws.
    /// </summary>
    void ChooseGift() =>
        Game.Dialogs.Choose("Gift Glintcoins", Enumerable.Range(1, data.TransferableGlintcoins), glintcoins =>
            Run(() => GiveGlintcoins(glintcoins))
        );

    async Task GiveGlintcoins(int glintcoins)
    {
        string question = $"Are you sure you want to gift {Quantity.Of(glintcoins, "Glintcoin")} to {data.Team.Name}?";
        bool isConfirmed = await Game.Dialogs.Confirm("Gift Glintcoins", question);
        if (!isConfirmed)
            return;
        var request = ApiHelper.GiveGlintcoins(data.Team.User.Id, glintcoins);
        if (await Request(request, loading: "Sending gift...") is { } answer)
            Game.Dialogs.ShowToast(answer);
        // the gift may have arrived even if the response was lost
        Refresh();
    }

    /// <summary>Invites the manager of the club on this page to a tournament. Nobody can be invited twice.</summary>
    async Task InviteToTournament()
    {
        Game.Events.Log("FRENEMIES_TEAM_PAGE_CLICKED");
        var request = ApiHelper.InviteToTournament(-1, data.Team.User.Id, "from_team_page");
        if (await Request(request, loading: "Inviting...") is not { } answer)
            return;
        // The page isn't reloaded here, so the flag is changed in the loaded data, which the next
        // actions popup receives.
        data.CanInviteToTournament = false;
        Game.Dialogs.ShowToast(answer);
    }

    async Task ChangeRegion()
    {
        // The popup's outcome isn't examined, so the page is reloaded even if the region stayed
        // the same.
        await Game.OpenPopup(new ToRegionChange(data.Team.CountryName, data.Team.RegionName)).UntilClosed();
        Refresh();
    }

    async Task BlockManager()
    {
        bool isConfirmed = await ConfirmBlocking(data.Team.User.UserName);
        if (isConfirmed)
            await ChangeBlock(ApiHelper.BlockTeam(ClubId), "Blocking manager...");
    }

    async Task UnblockManager()
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            "Unblock manager",
            "This manager is on your block list.\n- Currently, their forum posts and messages in the chat are hidden.\n"
                + "- Further, you receive no notifications when you are tagged by this manager.\n\n"
                + $"Unblock {data.Team.User.UserName}?",
            "Confirm",
            "Cancel"
        );
        if (isConfirmed)
            await ChangeBlock(ApiHelper.UnblockTeam(ClubId), "Unblocking manager...");
    }

    /// <summary>
    /// Ends both blocking and unblocking. It asks nothing itself, so callers must get the manager's
    /// confirmation first. Without an answer the page stays as it is.
    /// </summary>
    async Task ChangeBlock(ApiRequest<ApiResponse> request, string loading)
    {
        if (await Request(request, loading) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
