namespace Vantrel.Game;

/// <summary>The alliance cup with its ties, table and match days on one page.</summary>
[Classic]
public sealed class ClassicAllianceCupController() : PageController<ClassicAllianceCupView, ToAllianceWorldCup>(new())
{
    protected override void Start()
    {
        View.AllianceChosen = alliance => Game.Go(new ToAlliance(alliance.Id));
        View.SeriesChosen = day => Run(() => ShowSeries(day));
        View.TimeHasCome = Look;
        FollowOwn(Look);
    }

    void Look() => Load(View, ApiHelper.AllianceWorldCupOverview(), cup =>
    {
        int own = Game.Manager.AllianceId;
        View.Rules.Pressed = () => Game.Dialogs.ShowScrollableDescriptionPopup(cup.Rules, "Rules");
        View.Rewards.Pressed = () => Game.Dialogs.ShowScrollableDescriptionPopup(cup.Rewards, "Rewards");
        View.Show(cup, own);
        Run(async () =>
        {
            if (cup.ShowGroupTab && await Request(ApiHelper.GetAllianceGroupData()) is { } group) View.ShowGroup(group, own);
            if (cup.ShowKnockoutTab && await Request(ApiHelper.GetAllianceKnockoutData()) is { } knockouts) View.ShowKnockouts(knockouts);
        });
    });

    async Task ShowSeries(int day)
    {
        if (day == 0)
        {
            Game.Dialogs.ShowToast(AllianceCupController.StillToCome);
            return;
        }
        if (await Request(ApiHelper.GetAllianceMatchDayMatches(day)) is not { } series) return;
        var popup = Show(new SeriesMatchesView(series, Game.Manager.ClubId));
        popup.Chosen = match =>
        {
            popup.Leave();
            Game.Go(new ToMatchSummary(match.Id));
        };
        popup.Play.Pressed = () => Run(async () =>
        {
            popup.Leave();
            await Game.Open(new ToAllianceMatchDay(day)).Left();
            Look();
        });
        popup.Lend.Pressed = () => Run(() => Lend(day, popup));
    }

    async Task Lend(int day, SeriesMatchesView series)
    {
        if (await Request(ApiHelper.GetTeamsListForPlayerDonation(day)) is not { TeamIdValueList: var teams }) return;
        await Page.UntilShown();
        Game.Dialogs.Choose("Select Team", teams, team => Run(() => LendTo(team, day, series)));
    }

    async Task LendTo(IdValuePair team, int day, SeriesMatchesView series)
    {
        if (await Request(ApiHelper.GetPlayerListForAllianceWorldCupDonation(day, team.Id)) is not { Players: var players }) return;
        await Page.UntilShown();
        Game.Dialogs.Choose("Select Player", players.OrderByDescending(StarsOf), player => Run(async () =>
        {
            string meaning = $"He plays for {team} in this series, and not for you. You can't call him back.";
            if (!await Game.Dialogs.Confirms($"Lend {player.Name}?", meaning)) return;
            if (await Request(ApiHelper.GetDonateAllianceMatchDay(day, player.Id, team.Id)) is { } answer) Game.Dialogs.ShowToast(answer);
            if (await Request(ApiHelper.GetAllianceMatchDayMatches(day), quiet: true) is { } now) series.OfferLoan(now);
        }), name: player => Format.Facts(player.Name, player.RoleLook().Name, Quantity.OfStars(StarsOf(player))));

        static float StarsOf(Player player) => player.StarsFor(player.MainCraft());
    }
}
