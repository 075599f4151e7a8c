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
            if (!match.MustLoadScorecards)
                return;
            var scorecards = await page.Request(ApiHelper.GetMatchInnings(match.Id), quiet: true);
            if (scorecards == null)
                return;
            match.FirstInnings = scorecards.Innings.FirstInnings;
            match.SecondInnings = scorecards.Innings.SecondInnings;
            if (match.IsMatchEnded() && match.Events.Count == 0)
            {
                var commentary = await page.Request(ApiHelper.GetMatchEvents(match.Id, 0, 0), quiet: true);
                match.Events = commentary?.Events ?? [];
            }
        }
    }
}
