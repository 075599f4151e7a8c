namespace Vantrel.Game;

[Page(PageNames.AllianceMatchDay, "Match day", Icon.SwordCross, Place = PagePlace.Above)]
public sealed record ToAllianceMatchDay(int Id) : Route;

/// <summary>Shows a match day of the Alliance Cup, on which the manager challenges clubs, sets a line-up, and lends players.</summary>
public sealed class MatchDayController : BaseController<MatchDayView, ToAllianceMatchDay>
{
    MatchesData day = new();

    protected override void Start()
    {
        View.ChallengeButton.Pressed = () => Run(Challenge);
        View.ViewButton.Pressed = () => Run(ShowOpponents);
        View.MatchesLink.Pressed = () => Run(ShowMatches);
        // other members of both alliances play at the same time
        FollowOwn(Look);
    }

    void Look() => Load(View, ApiHelper.GetAlliancePopupData(Args.Id), data =>
    {
        day = data.AllianceMatchDayDetails;
        View.Show(
            day, Game.Manager.ClubId, data.ChallengeErrorMessage, club => Run(() => Lend(club)), () => Game.Go(new ToSetOrder(AllianceMatchDayId: Args.Id)));
        View.MatchesLink.Offer(day.ParticipantADetails.TotalAttacksUsed + day.ParticipantBDetails.TotalAttacksUsed > 0, "No Matches!");
    });

    async Task Challenge()
    {
        if (View.Chosen is not { } club || await Request(ApiHelper.GetChallengeAllianceMatchDay(Args.Id, club.TeamId)) is not { } played) return;
        Game.Dialogs.ShowToast("Challenged Team");
        View.Leave();
        Game.Go(new ToMatchSummary(played.MatchId));
    }

    async Task ShowOpponents()
    {
        if (View.Chosen is not { } club || await Request(ApiHelper.GetAllianceTeamData(Args.Id, club.TeamId)) is not { } side) return;
        var own = day.ParticipantASquadData.Find(one => one.TeamId == Game.Manager.ClubId);
        Game.Open(new ToOpponentSide(
            club.TeamName, club.ClubLogoUrl, side.OpponentBattingOrderData, side.OpponentBowlingOrderData,
            own == null ? null : (own.BattingStars, own.BowlingStars)));
    }

    async Task ShowMatches()
    {
        if (await Request(ApiHelper.GetAllianceMatchDayMatches(Args.Id)) is not { } answer) return;
        Show(new DayMatchesView(answer.Matches, Game.Manager.ClubId, match => Game.Go(new ToMatchSummary(match.Id))));
    }

    async Task Lend(ParticipantSquadData club)
    {
        if (await Request(ApiHelper.GetPlayerListForAllianceWorldCupDonation(Args.Id, club.TeamId)) is not { } able) return;
        if (able.Players.Count == 0)
        {
            Game.Dialogs.ShowBubbleToast("You don't have enough players");
            return;
        }
        await Game.Open(new ToLendPlayer(
            $"You can lend {ClubRules.MostAces} players for a match day, one to a club. They still play for you in your league.",
            [new() { TeamId = club.TeamId, TeamName = club.TeamName, ClubLogoUrl = club.ClubLogoUrl }], _ => able.Players,
            "He plays for {0} today, and not for you in the cup.",
            (player, _) => ApiHelper.GetDonateAllianceMatchDay(Args.Id, player.Id, club.TeamId))).Left();
        Look();
    }
}
