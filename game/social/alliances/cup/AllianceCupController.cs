namespace Vantrel.Game;

[Page(PageNames.AllianceCup, "Alliance Cup", Icon.ShieldStar, OtherNames = ["AllianceWorldCupPage"])]
public sealed record ToAllianceWorldCup : Way;

/// <summary>The cup in which the manager's alliance plays, and its match days.</summary>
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
        // the group is what managers come for, once there is one, and later the knockouts
        bool opens = !isOpen && cup.CustomMessage == "";
        if (opens) View.Views.Chosen = cup.ShowKnockoutTab ? Knockouts : Group;
        isOpen = true;
        LookAtRounds(opens);
    });

    /// <param name="opens">The manager hasn't chosen yet what he wants to see.</param>
    void LookAtRounds(bool opens = false)
    {
        if (cup.CustomMessage == "")
            Load(View.Views[Group], ApiHelper.GetAllianceGroupData(), group => View.Show(group, Game.Manager.AllianceId, Open));
        if (cup.ShowKnockoutTab) Load(View.Views[Knockouts], ApiHelper.GetAllianceKnockoutData(), knockouts =>
        {
            View.Show(knockouts, Open);
            // some servers only say here that they haven't begun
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
