namespace Vantrel.Game;

/// <summary>A player's own page, however it looks: what his club does with him, and how he gets better.</summary>
public abstract partial class ProfileController<TView> : PlayerPageController<TView, ToPlayer> where TView : LoadedView, new()
{
    /// <summary>Who is borrowed stays somebody else's.</summary>
    protected bool IsOwn => Player.TeamId == Game.Manager.ClubId && !Player.IsLoanPlayer;

    /// <summary>What he has learnt, and can learn.</summary>
    protected SkillTreeData Trees { get; private set; } = new();

    protected override void ShownAgain() => Show();

    /// <summary>Asks how he is now.</summary>
    protected void Show() => Load(View, ApiHelper.PlayerProfileUrl(Given.Id, Given.ComingFromAuctionListPage), data => Show(Profile = data));

    protected abstract void Show(PlayerProfileData data);

    protected async Task<bool> LoadTraits()
    {
        if (await Request(ApiHelper.GetPlayerSkillTree(Given.Id), quiet: true) is not { } data) return false;
        Trees = data;
        return true;
    }

    protected void ShowTrait(SkillCharacteristics trait)
    {
        var more = Show(new TraitView());
        more.Show(Player, trait, Trees);
        new TraitDesk(Game, work => Run(work), address => Request(address), () =>
        {
            more.Leave();
            Show();
        }).Wire(more.Actions, more.Stage, () => new(Player, trait, Trees));
    }

    protected void ChooseAnother()
    {
        if (Profile.Players.Count < 2) return;
        Game.Dialogs.ShowDropdownPopover(
            "Select Player", Profile.Players.Select(player => player.Name), dismissAllowed: true, chosen => Game.Go(new ToPlayer(Profile.Players[chosen].Id)));
    }

    /// <summary>Does what a popup asks, and shows the player as he is now.</summary>
    async Task Finish(PopupView? popup, Address<ResponseDataModel> address, Action<ResponseDataModel>? refused = null)
    {
        if (await Request(address, refused: refused) is not { } answer) return;
        popup?.Leave();
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Show();
    }

    protected void Improve()
    {
        var ways = Show(new ImproveView { Player = Player.GetDisplayName() });
        Lead(ways.Training, Feature.Training, new ToTraining());
        Lead(ways.Coach, Feature.PersonalCoach, new ToPersonalCoach(Given.Id));
        ways.Machine.Active = Profile.CanUseTimeMachine;
        ways.Machine.Pressed = () =>
        {
            ways.Leave();
            Travel();
        };

        void Lead(WayCard card, Feature feature, Way way)
        {
            card.OpensAt = Game.OpensAt(feature);
            card.Pressed = () =>
            {
                if (Game.Admits(way)) Game.Go(way);
            };
        }
    }
}
