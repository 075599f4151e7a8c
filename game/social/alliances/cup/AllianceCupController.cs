namespace Vantrel.Game;

[Page(PageNames.AllianceCup, "Alliance Cup", Icon.ShieldStar, OtherNames = ["AllianceWorldCupPage"])]
public sealed record ToAllianceCup : Route;

/// <summary>Shows the cup in which the manager's alliance plays, and opens its match days.</summary>
public sealed class AllianceCupController : BaseController<AllianceCupView, ToAllianceCup>
{
    public const string UpcomingMessage = "This match day hasn't started yet.";

    AllianceCupPage cup = new();
    bool hasOpened;

    protected override void OnStart()
    {
        View.ChatButton.Pressed = () => Game.OpenPopup(new ToChat(cup.AllianceChatBoxId, "Alliance chat"));
        View.MoreLink.Pressed = OpenExplanation;
        View.Tabs.Changed += _ => LoadRounds();
        View.CountdownCompleted = Refresh;
        AutoRefresh(Refresh);
    }

    void OpenExplanation()
    {
        if (cup.KnowMoreUrl != "")
            Game.Server.OpenLink(cup.KnowMoreUrl);
        else
            Game.Go(new ToGameManualCategory(ManualTopic.AllianceCup));
    }

    void Refresh() => Load(View, ApiHelper.GetAllianceCup(), Show);

    void Show(AllianceCupPage answer)
    {
        cup = answer;
        View.Show(cup);
        View.ChatButton.Active = cup.AllianceChatBoxId > 0;
        // when the page opens, start with the knockouts if there are any, otherwise with the group
        bool isOpening = !hasOpened && cup.GroupMessage == "";
        if (isOpening)
            View.Tabs.SelectedIndex = cup.ShowKnockoutTab ? AllianceCupView.KnockoutsTab : AllianceCupView.GroupTab;
        hasOpened = true;
        LoadRounds(isOpening);
    }

    /// <param name="isOpening">Whether the page is just opening, so that the manager hasn't selected a tab yet.</param>
    void LoadRounds(bool isOpening = false)
    {
        if (cup.GroupMessage == "")
            Load(View.Tabs[AllianceCupView.GroupTab], ApiHelper.GetAllianceCupGroup(), group =>
                View.Show(group, Game.Manager.AllianceId, OpenMatchDay)
            );
        if (cup.ShowKnockoutTab)
            Load(View.Tabs[AllianceCupView.KnockoutsTab], ApiHelper.GetAllianceCupKnockouts(), knockouts =>
            {
                View.Show(knockouts, OpenMatchDay);
                // some servers only say in this response that the knockouts haven't started
                if (isOpening && knockouts.CustomMessage != "")
                    View.Tabs.SelectedIndex = AllianceCupView.GroupTab;
            });
    }

    void OpenMatchDay(AllianceMatchDay day) =>
        Run(async () =>
        {
            if (day.Id <= 0)
            {
                Game.Dialogs.ShowToast(UpcomingMessage);
                return;
            }
            await Game.OpenPopup(new ToAllianceMatchDay(day.Id)).UntilClosed();
            Refresh();
        });
}
