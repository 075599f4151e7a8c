namespace Vantrel.Game;

[Page(PageNames.AllianceCup, "Alliance Cup", Icon.ShieldStar, OtherNames = ["AllianceWorldCupPage"])]
public sealed record ToAllianceWorldCup : Route;

/// <summary>Shows the cup in which the manager's alliance plays, and opens its match days.</summary>
public sealed class AllianceCupController : BaseController<AllianceCupView, ToAllianceWorldCup>
{
    public const string StillToCome = "This match day is still to come.";
    const int Group = 1, Knockouts = 2;

    AllianceWorldCupData cup = new();
    bool isOpen;

    protected override void Start()
    {
        View.ChatButton.Pressed = () => Game.Open(new ToChat(cup.AllianceChatId, "Alliance chat"));
        View.MoreLink.Pressed = () =>
        {
            if (cup.KnowMoreUrl != "") Game.Server.OpenLink(cup.KnowMoreUrl);
            else Game.Go(new ToGameManualCategory(ManualPart.AllianceCup));
        };
        View.Views.Changed += _ => LookAtRounds();
        View.TimeHasCome = Look;
        FollowOwn(Look);
    }

    void Look() => Load(View, ApiHelper.GetAllianceData(), data =>
    {
        cup = data;
        View.Show(cup);
        View.ChatButton.Active = cup.AllianceChatId > 0;
        // opens on the group, which managers come for, or on the knockouts once there are any
        bool opens = !isOpen && cup.CustomMessage == "";
        if (opens) View.Views.Chosen = cup.ShowKnockoutTab ? Knockouts : Group;
        isOpen = true;
        LookAtRounds(opens);
    });

    /// <param name="opens">Whether the page is just opening, so that the manager hasn't selected a tab yet.</param>
    void LookAtRounds(bool opens = false)
    {
        if (cup.CustomMessage == "")
            Load(View.Views[Group], ApiHelper.GetAllianceGroupData(), group => View.Show(group, Game.Manager.AllianceId, Open));
        if (cup.ShowKnockoutTab) Load(View.Views[Knockouts], ApiHelper.GetAllianceKnockoutData(), knockouts =>
        {
            View.Show(knockouts, Open);
            // some servers only say in this response that the knockouts haven't begun
            if (opens && knockouts.CustomMessage != "") View.Views.Chosen = Group;
        });
    }

    void Open(MatchesData day) => Run(async () =>
    {
        if (day.AllianceMatchDayId <= 0)
        {
            Game.Dialogs.ShowToast(StillToCome);
            return;
        }
        await Game.Open(new ToAllianceMatchDay(day.AllianceMatchDayId)).Left();
        Look();
    });
}
