/*
 * Lets the manager put together a series: a name, a bounty, and a pitch and start time for each
 * match. OnStart loads the terms, ShowTerms fills the popup, and KeepTimesCurrent then reloads the
 * terms whenever their time runs out. The view deals in indexes, which Send translates back into
 * bounties and times through the terms field. The field and the displayed choices must therefore
 * change together.
 */
namespace Vantrel.Game;

[Page("BilateralSeriesChallengePopup", "Series", Icon.Tournament, Placement = PagePlacement.Popup)]
public sealed record ToSeries(int TeamId) : Route;

/// <summary>Challenges another manager to a series of matches, with one bounty for the whole series.</summary>
public sealed class SeriesController : BaseController<SeriesView, ToSeries>
{
    /// <summary>
    /// The terms that the displayed indexes refer to. ShowTerms sets them first, and
    /// KeepTimesCurrent replaces them.
    /// </summary>
    SeriesTermsData terms = new();

    ApiRequest<SeriesTermsData> TermsRequest => ApiHelper.GetBilateralSeriesOptions(Args.TeamId);

    protected override void OnStart()
    {
        View.SendButton.Pressed = () => Run(Send);
        Load(View, TermsRequest, ShowTerms);
    }

    void ShowTerms(SeriesTermsData terms)
    {
        // Must come before GetRemark and ShowChoices, which read the field rather than the
        // parameter.
        this.terms = terms;
        var own = terms.CurrentUserData;
        var rival = terms.ChallengedTeam;
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, rival.User.ClubLogoUrl, rival.Name);
        View.Money.Show(Game.Manager.Money);
        View.ShowPitches([.. terms.PitchTypes.Select(pitch => new PitchType { Id = pitch.Id, Name = pitch.Name })]);
        View.SeriesName.Text = $"{own.TeamName} v {rival.Name}";
        View.ShowRemark(GetRemark());
        // by default, the matches are played at the earliest free times
        ShowChoices(terms.TimeSlots.Take(ClubRules.MatchesPerSeries));
        // Started after ShowChoices, because the loop reads the chosen matches from the view.
        Run(KeepTimesCurrent);
        // The text combines name, bounty and matches, so that changing one of them changes the
        // text.
        Game.Dialogs.ConfirmDiscarding(View, "Your request hasn't been sent yet.", () =>
            $"{View.SeriesName.Text} {View.Bounty.SelectedIndex} {string.Join(' ', View.ChosenMatches)}"
        );
    }

    /// <summary>
    /// The qualifiers take precedence over the missing bounty. That case needs at least one time
    /// slot, as the first one is described.
    /// </summary>
    string GetRemark()
    {
        if (terms.IsAfterQualifiers)
        {
            var (hour, day) = Game.DescribeTime(terms.TimeSlots[0]);
            return $"You can start a series once the qualifiers are over, {day} at {hour}. Until then, you can play friendlies.";
        }
        return terms.BountyChoices.Count == 1 ? ChallengeExtensions.NoBountyMessage : "";
    }

    /// <summary>Refreshes the possible start times, as some pass while the manager is choosing.</summary>
    async Task KeepTimesCurrent()
    {
        // Ends when the newest terms have no time left, or when a request brings no answer.
        // Refusals are ignored, as the manager didn't ask for this reload.
        while (terms.TimeSlotsTimeLeft > 0)
        {
            await Countdown(terms.TimeSlotsTimeLeft);
            if (await Request(TermsRequest, quiet: true, refused: _ => { }) is not { } newTerms)
                return;
            // Indexes must become times while the old terms are still in place. With old slots
            // 100, 200, 300 and new slots 200, 300, 400, index 1 means 200, which is index 0
            // afterwards.
            var chosenTimes = View.ChosenMatches.Select(match => terms.TimeSlots[match.Time]).ToList();
            terms = newTerms;
            ShowChoices(chosenTimes);
        }
    }

    /// <summary>Shows the possible bounties and start times.</summary>
    /// <param name="wantedTimes">The preferred start time of each match. If it is no longer free, the nearest free one
    /// is used.</param>
    void ShowChoices(IEnumerable<long> wantedTimes)
    {
        // TakeWhile stops at the first bounty that can't be paid, so the displayed ones are the
        // start of BountyChoices and their indexes also fit the full list, as Send requires.
        var payableBounties = terms.BountyChoices.TakeWhile(bounty => Game.CanPayBounty(bounty.Value));
        View.Bounty.Show(payableBounties.Select(bounty => (bounty.Label, "")));
        var freeTimes = terms.TimeSlots.ToList();
        List<int> chosenTimes = [];
        foreach (long wanted in wantedTimes)
        {
            // A chosen slot is removed, so that two matches don't get the same one. If 100 and 200
            // are wanted and 200 and 300 are free, the first match gets 200 and the second 300.
            // The index is looked up in the full list, since removals shift the positions in
            // freeTimes.
            long nearest = freeTimes.MinBy(time => Math.Abs(time - wanted));
            freeTimes.Remove(nearest);
            chosenTimes.Add(terms.TimeSlots.IndexOf(nearest));
        }
        View.ShowTimes([.. terms.TimeSlots.Select(Game.DescribeTime)], chosenTimes);
    }

    async Task Send()
    {
        // Pitches and times are sent as two lists, in which the same position stands for the same
        // match.
        var matches = View.ChosenMatches.ToList();
        var request = ApiHelper.SubmitBilateralSeries(
            terms.ChallengedTeam.Id,
            View.SeriesName.Text,
            terms.BountyChoices[View.Bounty.SelectedIndex].Value,
            matches.ConvertAll(match => match.Pitch),
            matches.ConvertAll(match => terms.TimeSlots[match.Time])
        );
        if (await Request(request) is not { } sent)
            return;
        Close();
        Game.Frame?.RefreshAll();
        Game.Dialogs.ShowToast(sent);
    }
}
