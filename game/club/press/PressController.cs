/*
 * Lets a member pick the club's shirt and write press releases, and lists the releases already
 * published. The shirt design and the releases are loaded by separate requests, so each can be
 * reloaded without the other: SaveShirt reloads the design and Publish reloads the list. Writing
 * happens in a popup that Write prepares and Publish reads, checks and closes.
 */
namespace Vantrel.Game;

/// <summary>
/// The press office, where members choose their club's shirt and publish press releases. Other managers see the page
/// about member features instead.
/// </summary>
[Page("PublicRelationsOfficePage", "Press office", Icon.Newspaper)]
public sealed record ToPressOffice : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsMember ? this : new ToMemberFeatures(GroupId: 4, "jersey_color");
}

public sealed class PressController : BaseController<PressView, ToPressOffice>
{
    protected override void OnStart()
    {
        View.Stage.Logo.Pressed = () => Game.Dialogs.ShowToast("Coming soon!");
        Wire(View.SaveButton, () => Run(SaveShirt));
        Wire(View.WriteButton, Write);
        Refresh();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), LoadReleases);
    }

    void Refresh() => Load(View, ApiHelper.GetClubDesign(), View.Show);

    void LoadReleases() =>
        Load(View.Releases, ApiHelper.GetPressReleases(Game.Manager.ClubId), data =>
            View.Show(data.PressReleasesList, Game.Manager.TeamName, OpenRelease)
        );

    void OpenRelease(PressRelease release) => Game.OpenPopup(new ToPressRelease(release.Id));

    async Task SaveShirt()
    {
        // The picker's index is sent as the shirt type, so reordering the picker's options would
        // change which shirt is saved.
        var answer = await Request(ApiHelper.SaveShirtType(View.ShirtPicker.SelectedIndex));
        if (answer == null)
            return;
        Game.Dialogs.ShowToast("Changes saved.");
        Refresh();
    }

    void Write()
    {
        var popup = new PressWriteView(Game.Manager.TeamName);
        // Each field needs its own key, or headline and story would share one draft.
        PersistDraft(popup.Headline, "press_headline", popup);
        PersistDraft(popup.Story, "press_story", popup);
        popup.SubmitButton.Pressed = () => Run(() => Publish(popup));
        Show(popup);
    }

    async Task Publish(PressWriteView popup)
    {
        const string Incomplete = "Please fill this in";
        // The check stops at the first empty field, so the manager gets one warning at a time, the
        // headline's first.
        if (WarnIfEmpty(popup.Headline, Incomplete) || WarnIfEmpty(popup.Story, Incomplete))
            return;
        var request = ApiHelper.CreatePressRelease(popup.Headline.Text, popup.Story.Text);
        // Without an answer, the popup stays open with its text, so that the manager can try
        // again.
        if (await Request(request, loading: "Publishing..") is not { } answer)
            return;
        // Reached only after publishing, so an unpublished text is never cleared here.
        popup.Headline.Text = "";
        popup.Story.Text = "";
        popup.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        LoadReleases();
    }
}
