/*
 * Plays simulated careers in parallel and prints a table for each. Run pairs every manager with
 * the seeds, Play creates a world and a manager of its own for each pair and drives them day by
 * day, and Season.Of turns the state on a season's last day into a row of formatted strings. That
 * state has to be read before the season changes, because income and costs are taken from the
 * payments since the current season's start.
 */
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Forty seasons of managers who found a club and do what the game offers them: one before every match, one before some, one hardly
/// ever, and each in several worlds, since luck decides much. Winning should stay worth the effort for all of them, and none should drown in money.
/// </summary>
static class CareerYears
{
    /// <summary>
    /// Three managers in two worlds each make six careers, of which at most four run at a time.
    /// </summary>
    const int Seasons = 40, Careers = 2, AtOnce = 4;

    /// <summary>With how many of his matches each of them is busy.</summary>
    static readonly (string Name, float Care)[] managers = [("diligent", 1), ("average", .4f), ("lazy", .05f)];

    public static void Run()
    {
        // Careers can finish in any order, but AsOrdered keeps them sorted by manager, then seed.
        // ToList waits for all of them, so nothing is printed until the last one is done.
        var careers = managers.SelectMany(manager => Enumerable.Range(1, Careers).Select(seed => (manager.Name, manager.Care, Seed: (ulong)seed)))
            .AsParallel().AsOrdered().WithDegreeOfParallelism(AtOnce).Select(career => (career.Name, Seasons: Play(career.Care, career.Seed))).ToList();
        foreach (var (name, seasons) in careers)
        {
            Console.WriteLine();
            Table.Head(name, "division", "place", "cup", "money", "income", "tickets", "costs", "wages", "bought", "for", "fans", "eleven", "league's best",
                "age", "level");
            foreach (var (number, season) in seasons.Index()) Table.Row($"{number + 1}", season.Columns);
            var top = seasons.FindAll(season => season.Division == 1);
            // FindIndex gives -1 for a club that never got to the first division, which prints as
            // 0; an arrival at index 6 prints as 7. The youth cups are counted over the whole
            // trophy book, so the last season's figure is taken instead of a sum.
            Table.Row("in the top division", $"{top.Count}", "from", $"{1 + seasons.FindIndex(season => season.Division == 1)}", "titles",
                $"{top.Count(season => season.HasCup)}", "youth cups", $"{seasons[^1].YouthCups}");
        }
    }

    static List<Season> Play(float care, ulong seed)
    {
        using var years = new FastWorld(seed);
        var world = years.World;
        var manager = new BusyManager(world);
        var seasons = new List<Season>();
        while (world.Calendar.Season <= Seasons)
        {
            // Passes time until the day number changes, so the manager acts once a day, at the
            // first step of the new day.
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day) years.Pass();
            manager.LogIn();
            if (world.Dice.Chance(care)) manager.Prepare();
            world.Commit();
            if (world.Seasons.End - world.Now > WorldClock.Day) continue;
            // the last day of the season
            seasons.Add(Season.Of(manager, world));
            // Leaves the recorded season behind, or the next round could add it a second time. The
            // manager's next login comes with the first change of day after that.
            for (int season = world.Calendar.Season; world.Calendar.Season == season;) years.Pass();
        }
        return seasons;
    }

    /// <summary>How a club stands at the end of a season.</summary>
    sealed record Season(int Division, bool HasCup, int YouthCups, string[] Columns)
    {
        public static Season Of(BusyManager manager, World world)
        {
            var club = manager.Club;
            var league = world.Leagues.Find(club.LeagueId);
            bool hasCup = league is { IsOfNewcomers: false } && world.Playoffs.Ranking(league).First() == club.Id;
            var payments = world.Bank.Of(club, Coin.Money).Where(payment => payment.At >= world.Calendar.SeasonStart).ToList();
            // Purchases are the negative auction payments; positive ones in the same category are
            // left out.
            var bought = payments.FindAll(payment => payment.Category == Bank.Auction && payment.Amount < 0);
            var eleven = Strength.Of(club, world);
            // Without a league the chain yields null and the figure is 0. With one, Max needs at
            // least one rival in the table.
            float best = league?.Table.Where(standing => standing.ClubId != club.Id).Max(standing => Strength.Of(world.Clubs[standing.ClubId], world).Total)
                ?? 0;
            // The strings must stay in the order of the headings in Run, since they are matched by
            // position only.
            return new(league?.Division ?? 0, hasCup, world.ClubRecords.Of(club).Trophies.Count("u20".Equals),
            [
                league == null ? "-" : AppHelper.NumberToRoman(league.Division),
                $"{(league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id))}",
                hasCup ? "won" : "", AppHelper.FormatMoney(club.Money), Sum(payment => payment.Amount > 0),
                Sum(payment => payment.Amount > 0 && payment.Category == Bank.Stadium),
                Sum(payment => payment.Amount < 0), Sum(payment => payment.Category == Bank.Wages),
                $"{bought.Count}", Sum(bought.Contains), $"{club.Fans}", $"{eleven.Total:0}", $"{best:0}",
                $"{AgeOfEleven():0.0}", $"{manager.Level}",
            ]);

            float AgeOfEleven() =>
                Lineups.Choose(world.AvailableOf(club)).BattingPositions.Average(place => PlayerCards.ExactYears(world.Cricketers[place.PlayerId], world.Now));

            // Costs are negative amounts, so the sign is dropped for printing.
            string Sum(Func<Payment, bool> counts) => AppHelper.FormatMoney(Math.Abs(payments.Where(counts).Sum(payment => payment.Amount)));
        }
    }
}
