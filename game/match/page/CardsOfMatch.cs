namespace Vantrel.Game;

static class CardsOfMatch
{
    extension(BaseController page)
    {
        /// <summary>Asks for the scorecards of a match that has come without them.</summary>
        public async Task CompleteCards(Match match)
        {
            if (!match.LacksCards || await page.Request(ApiHelper.MatchInnings(match.Id), quiet: true) is not { InningsData: var told }) return;
            (match.FirstInnings, match.SecondInnings) = (told.FirstInnings, told.SecondInnings);
        }
    }
}
