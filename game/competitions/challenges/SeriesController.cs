namespace Vantrel.Game;

[Page("BilateralSeriesChallengePopup", "Series", Icon.Tournament, Place = PagePlace.Above)]
public sealed record ToSeries(int TeamId) : Route;

/// <summary>Asks another manager for several matches with one bounty.</summary>
public sealed class SeriesController : BaseController<SeriesView, ToSeries>
{
    BilateralChallengePopupData offer = new();

    Address<BilateralChallengePopupData> Terms => ApiHelper.GetBilateralRequestPageData(Args.TeamId);

    protected override void Start()
    {
        View.Send.Pressed = () => Run(Send);
        Load(View, Terms, offer =>
        {
            var (own, rival) = (offer.CurrentUserData, offer.ChallengedTeam);
            View.Versus.Show(own.ClubLogoUrl, own.TeamName, rival.User.ClubLogoUrl, rival.Name);
            View.Money.Show(Game.Manager.CurrentBalance);
            View.ShowPitches([.. offer.PitchTypes.Select(pitch => new PitchType { Id = pitch.Id, Name = pitch.Name })]);
            View.SeriesName.Text = $"{own.TeamName} v {rival.Name}";
            var (hour, day) = Game.WhenIs(offer.TimeSlots[0]);
            View.Remark(offer.IsAfterQualifiers
                ? $"The qualifiers leave no time for a series: it can begin {day} at {hour}. A friendly needn't wait."
                : offer.BountyChoices.Count == 1 ? Challenging.NoBounty : "");
            // by default the matches take the first free times
            ShowTimes(offer, offer.TimeSlots.Take(ClubRules.MatchesOfASeries));
            Run(FollowTimes);
            Game.Dialogs.Guard(
                View, "They only get your request when you send it.",
                () => $"{View.SeriesName.Text} {View.Bounty.Chosen} {string.Join(' ', View.Chosen)}");
        });
    }

    /// <summary>Refreshes the possible start times, as some pass while the manager chooses.</summary>
    async Task FollowTimes()
    {
        while (offer.TimeSlotsTimeLeft > 0)
        {
            await Due(offer.TimeSlotsTimeLeft);
            if (await Request(Terms, quiet: true, refused: _ => { }) is not { } newer) return;
            ShowTimes(newer, View.Chosen.Select(match => offer.TimeSlots[match.Time]));
        }
    }

    /// <param name="wanted">The start time of each match. One that isn't free any more is replaced by the nearest that is.</param>
    void ShowTimes(BilateralChallengePopupData newer, IEnumerable<long> wanted)
    {
        var free = newer.TimeSlots.ToList();
        List<int> chosen = [];
        foreach (long moment in wanted)
        {
            long nearest = free.MinBy(one => Math.Abs(one - moment));
            free.Remove(nearest);
            chosen.Add(newer.TimeSlots.IndexOf(nearest));
        }
        offer = newer;
        View.Bounty.Show(offer.BountyChoices.TakeWhile(bounty => Game.HasBounty(bounty.Value)).Select(bounty => (bounty.Label, "")));
        View.ShowTimes([.. offer.TimeSlots.Select(Game.WhenIs)], chosen);
    }

    async Task Send()
    {
        var matches = View.Chosen.ToList();
        var address = ApiHelper.SubmitBilateralRequestPageData(
            offer.ChallengedTeam.Id, View.SeriesName.Text, offer.BountyChoices[View.Bounty.Chosen].Value, matches.ConvertAll(match => match.Pitch),
            matches.ConvertAll(match => offer.TimeSlots[match.Time]));
        if (await Request(address) is not { } sent) return;
        Close();
        Game.Frame?.ShowAgain();
        Game.Dialogs.ShowToast(sent);
    }
}
