namespace Vantrel.Game;

static class ScorecardExtensions
{
    extension(BaseController page)
    {
        /// <summary>
        /// Loads the scorecards of a match if the server hasn't sent them yet. If the match is over, the commentary is
        /// loaded, too.
        /// </summary>
        public async Task LoadScorecards(Match match)
        {
            if (
                !match.MustLoadScorecards
                || await page.Request(ApiHelper.GetMatchInnings(match.Id), quiet: true)
                    is not { Innings: var inningsData }
            )
                return;
            match.FirstInnings = inningsData.FirstInnings;
            match.SecondInnings = inningsData.SecondInnings;
            if (match.IsMatchEnded() && match.Events.Count == 0)
                match.Events = (await page.Request(ApiHelper.GetMatchEvents(match.Id, 0, 0), quiet: true))?.Events
                    ?? [];
        }
    }
}
