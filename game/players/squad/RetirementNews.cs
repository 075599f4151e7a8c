/*
 * Turns a popup about retired players into a short story line and a full announcement, both worded
 * by the popup's own message.
 */
namespace Vantrel.Game;

/// <summary>Tells the manager that a player has retired while they were away.</summary>
sealed class RetirementNews : News
{
    protected override string[] Types => [PopupKind.PlayersRetired];

    public override NewsPriority Priority => NewsPriority.Achievement;

    public override StoryLine GetStoryLine(NewsPopup popup) =>
        new(Icon.AccountMultiple, Palette.Orange, popup.Message, "farewell");

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var view = new AnnouncementView(
            "Farewell!",
            popup.Message,
            AnnouncementView.CreateMedal(Icon.AccountMultiple, Palette.Orange),
            "Our squad",
            later: "OK"
        );
        // The answer is read after this wait, and without acceptance the manager stays where they
        // are.
        await controller.Show(view);
        if (view.IsAccepted)
            controller.Game.Go(new ToSquad());
    }
}
