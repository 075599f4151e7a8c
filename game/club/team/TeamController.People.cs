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
        string name = data.Team.User.UserName;
        if (
            !data.CanFollow
            && data.IsFriend
            && !await Game.Dialogs.Confirm(
                $"Unfollow {name}?",
                "You'll no longer be friends.",
                "Stop following",
                "Keep following",
                loses: true
            )
        )
            return;
        var request = data.CanFollow ? ApiHelper.FollowTeam(ClubId) : ApiHelper.UnfollowTeam(ClubId);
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
        RootView.Screen!.Clipboard.Text =
            $"{team.Name}\n{team.User.UserName} · {team.RegionName}\nClub ID: {team.Id}\n{Game.Server.WebsiteLink(team.GetShareUrl)}".TrimEnd();
        Game.Dialogs.ShowToast("The club's details have been copied. Paste them wherever you like!");
    }

    void ChooseGift() =>
        Game.Dialogs.Choose("Gift Glintcoins", Enumerable.Range(1, data.TransferableGlintcoins), glintcoins =>
            Run(() => Give(glintcoins))
        );

    async Task Give(int glintcoins)
    {
        string question = $"Are you sure you want to gift {Quantity.Of(glintcoins, "Glintcoin")} to {data.Team.Name}?";
        if (!await Game.Dialogs.Confirm("Gift Glintcoins", question))
            return;
        if (
            await Request(ApiHelper.GiveGlintcoins(data.Team.User.Id, glintcoins), loading: "Sending gift...") is
            { } answer
        )
            Game.Dialogs.ShowToast(answer);
        // the gift may have arrived even if the response was lost
        Refresh();
    }

    /// <summary>Invites the manager of the club on this page to a tournament. Nobody can be invited twice.</summary>
    async Task Invite()
    {
        Game.Events.Log("FRENEMIES_TEAM_PAGE_CLICKED");
        var request = ApiHelper.InviteToTournament(-1, data.Team.User.Id, "from_team_page");
        if (await Request(request, loading: "Inviting...") is not { } answer)
            return;
        data.CanInviteToTournament = false;
        Game.Dialogs.ShowToast(answer);
    }

    async Task ChangeRegion()
    {
        await Game.OpenPopup(new ToRegionChange(data.Team.CountryName, data.Team.RegionName)).UntilClosed();
        Refresh();
    }

    async Task ToggleBlock()
    {
        bool isBlocked = data.IsBlocked;
        string name = data.Team.User.UserName;
        const string Hidden =
            "This manager is on your block list.\n- Currently, their forum posts and messages in the chat are hidden.\n"
            + "- Further, you receive no notifications when you are tagged by this manager.";
        if (
            !await (
                isBlocked
                    ? Game.Dialogs.Confirm("Unblock manager", $"{Hidden}\n\nUnblock {name}?", "Confirm", "Cancel")
                    : ConfirmBlocking(name)
            )
        )
            return;
        var request = isBlocked ? ApiHelper.UnblockTeam(ClubId) : ApiHelper.BlockTeam(ClubId);
        if (
            await Request(request, loading: isBlocked ? "Unblocking manager..." : "Blocking manager...")
            is not { } answer
        )
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
