namespace Vantrel.Game;

[Page("BilateralSeriesChallengePopup", "Series", Icon.Tournament, Placement = PagePlacement.Popup)]
public sealed record ToSeries(int TeamId) : Route;

/// <summary>Challenges another manager to a series of matches, with one bounty for the whole series.</summary>
public sealed class SeriesController : BaseController<SeriesView, ToSeries>
{
    SeriesTermsData offer = new();

    ApiRequest<SeriesTermsData> TermsRequest => ApiHelper.GetBilateralSeriesOptions(Args.TeamId);

    protected override void OnStart()
    {
        View.SendButton.Pressed = () => Run(Send);
        Load(View, TermsRequest, offer =>
        {
            var own = offer.CurrentUserData;
            var rival = offer.ChallengedTeam;
            View.Versus.Show(own.ClubLogoUrl, own.TeamName, rival.User.ClubLogoUrl, rival.Name);
            View.Money.Show(Game.Manager.Money);
            View.ShowPitches([.. offer.PitchTypes.Select(pitch => new PitchType { Id = pitch.Id, Name = pitch.Name })]);
            View.SeriesName.Text = $"{own.TeamName} v {rival.Name}";
            var (hour, day) = Game.DescribeTime(offer.TimeSlots[0]);
            View.ShowRemark(
                offer.IsAfterQualifiers
                    ? $"You can start a series once the qualifiers are over, {day} at {hour}. Until then, you can play friendlies."
                : offer.BountyChoices.Count == 1 ? ChallengeExtensions.NoBountyMessage
                : ""
            );
            // by default, the matches are played at the earliest free times
            ShowTimes(offer, offer.TimeSlots.Take(ClubRules.MatchesPerSeries));
            Run(KeepTimesCurrent);
            Game.Dialogs.ConfirmDiscarding(View, "Your request hasn't been sent yet.", () =>
                $"{View.SeriesName.Text} {View.Bounty.SelectedIndex} {string.Join(' ', View.ChosenMatches)}"
            );
        });
    }

    /// <summary>Refreshes the possible start times, as some pass while the manager is choosing.</summary>
    async Task KeepTimesCurrent()
    {
        while (offer.TimeSlotsTimeLeft > 0)
        {
            await Countdown(offer.TimeSlotsTimeLeft);
            if (await Request(TermsRequest, quiet: true, refused: _ => { }) is not { } newer)
                return;
            ShowTimes(newer, View.ChosenMatches.Select(match => offer.TimeSlots[match.Time]));
        }
    }

    /// <param name="wanted">The preferred start time of each match. If it is no longer free, the nearest free one is
    /// used.</param>
    void ShowTimes(SeriesTermsData newer, IEnumerable<long> wanted)
    {
        var free = newer.TimeSlots.ToList();
        List<int> chosen = [];
        foreach (long moment in wanted)
        {
            long nearest = free.MinBy(time => Math.Abs(time - moment));
            free.Remove(nearest);
            chosen.Add(newer.TimeSlots.IndexOf(nearest));
        }
        offer = newer;
        View.Bounty.Show(
            offer
                .BountyChoices.TakeWhile(bounty => Game.CanPayBounty(bounty.Value))
                .Select(bounty => (bounty.Label, ""))
        );
        View.ShowTimes([.. offer.TimeSlots.Select(Game.DescribeTime)], chosen);
    }

    async Task Send()
    {
        var matches = View.ChosenMatches.ToList();
        var request = ApiHelper.SubmitBilateralSeries(
            offer.ChallengedTeam.Id,
            View.SeriesName.Text,
            offer.BountyChoices[View.Bounty.SelectedIndex].Value,
            matches.ConvertAll(match => match.Pitch),
            matches.ConvertAll(match => offer.TimeSlots[match.Time])
        );
        if (await Request(request) is not { } sent)
            return;
        Close();
        Game.Frame?.RefreshAll();
        Game.Dialogs.ShowToast(sent);
    }
}
