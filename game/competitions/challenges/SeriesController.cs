namespace Vantrel.Game;

[Page("BilateralSeriesChallengePopup", "Series", Icon.Tournament, Place = PagePlace.Above)]
public sealed record ToSeries(int TeamId) : Way;

/// <summary>Asks another manager for several matches with one bounty.</summary>
public sealed class SeriesController : BaseController<SeriesView, ToSeries>
{
    protected override void Start() => Load(View, ApiHelper.GetBilateralRequestPageData(Given.TeamId), offer =>
    {
        var (own, rival) = (offer.CurrentUserData, offer.ChallengedTeam);
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, rival.User.ClubLogoUrl, rival.Name);
        View.Show([.. offer.PitchTypes.Select(pitch => new PitchType { Id = pitch.Id, Name = pitch.Name })], [.. offer.TimeSlots.Select(Game.WhenIs)]);
        View.Bounty.Show(offer.BountyChoices.Select(bounty => (bounty.Label, "")));
        View.SeriesName.Text = $"{own.TeamName} v {rival.Name}";
        View.Send.Pressed = () => Run(() => Send(offer));
    });

    async Task Send(BilateralChallengePopupData offer)
    {
        var matches = View.Chosen.ToList();
        var address = ApiHelper.SubmitBilateralRequestPageData(
            offer.ChallengedTeam.Id, View.SeriesName.Text, offer.BountyChoices[View.Bounty.Chosen].Value, matches.ConvertAll(match => match.Pitch),
            matches.ConvertAll(match => offer.TimeSlots[match.Time]));
        if (await Request(address) is not { } sent) return;
        Close();
        Game.Dialogs.ShowToast(sent.GetErrorMessage());
    }
}
