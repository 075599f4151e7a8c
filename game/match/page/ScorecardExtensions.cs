namespace Vantrel.Game;

static class ScorecardExtensions
{
    extension(BaseController page)
    {
        /// <summary>Loads the scorecards of a match that has come without them and, if the match is over, also the commentary.</summary>
        public async Task LoadScorecards(Match match)
        {
            if (!match.MustLoadScorecards || await page.Request(ApiHelper.GetMatchInnings(match.Id), quiet: true) is not { InningsData: var told }) return;
            (match.FirstInnings, match.SecondInnings) = (told.FirstInnings, told.SecondInnings);
            if (match.IsMatchEnded() && match.Events.Count == 0)
                match.Events = (await page.Request(ApiHelper.GetMatchEvents(match.Id, 0, 0), quiet: true))?.Events ?? [];
        }
    }
}
