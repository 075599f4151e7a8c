using System.Text.RegularExpressions;

namespace Vantrel.Trials;

/// <summary>
/// Has pages stand open until something comes that they count down to, or that happens in the world. Then they have to say, and to do, what they do
/// when they are opened anew.
/// </summary>
sealed partial class Moments : Trial
{
    /// <summary>So many pages stand open at a time.</summary>
    const int AtOnce = 16;

    /// <summary>Seconds before the moment in which they are opened, and after it in which they can hear of it.</summary>
    const int Before = 6, After = 8;

    /// <summary>What others do there isn't told to everybody: these are true when they are opened.</summary>
    static readonly Type[] ofOthers =
        [
            typeof(ToAuctions), typeof(ToTransferGuru), typeof(ToLeaderboards), typeof(ToF5Ladder), typeof(ToF5Pool), typeof(ToPlayNowPool), typeof(ToForum),
            typeof(ToForumUpdate), typeof(ToPowerUps), typeof(ToStatisticsCenter), typeof(ToInviteFriends), typeof(ToSearch),
        ];

    /// <summary>Told once, as it is then.</summary>
    static readonly Type[] news = [typeof(ToUniversalPopups), typeof(ToLevelUp), typeof(ToDailyReward), typeof(ToNotifications), typeof(ToMessages)];

    /// <summary>What comes at a time, and the page that counts down to it, if one does.</summary>
    readonly record struct Moment(string Name, DateTimeOffset At, Way? Page = null);

    public override string Question => "Does a page that stands open stay true when its time has come?";

    public override void Play(Evening evening)
    {
        evening.Pages.RemoveAll(page => ofOthers.Concat(news).Contains(page.GetType()));
        var (awaited, counted) = (new Dictionary<string, int>(), new List<Moment>());
        var seats = Enumerable.Range(0, AtOnce).Select(_ => evening.Sit()).ToList();
        while (!evening.IsOver)
        {
            var moment = Next(evening, awaited, counted);
            while (moment.At.AddSeconds(-Before) - evening.Clock.Now is { TotalSeconds: > 0 and var left }) evening.Turn(Math.Min(left, 30));
            var concerned = counted.FindAll(one => (one.At - moment.At).Duration().TotalSeconds < 2).ConvertAll(one => one.Page);
            var pages = evening.Pages.OrderByDescending(concerned.Contains).ThenBy(_ => evening.Dice.Next());
            var open = seats.Zip(pages, (seat, page) => new OpenPage(evening, seat, page)).ToList();
            // they are as old as the world again
            evening.Turn(Seat.Opening);
            counted.AddRange(open.SelectMany(page => page.Countdowns));
            evening.Pass(Before + After);
            evening.Findings.Count("moments");
            foreach (var page in open) page.Read();
            foreach (var page in open) page.Compare(moment.Name);
        }
    }

    /// <summary>What comes next, if it hasn't been awaited more often than all else.</summary>
    static Moment Next(Evening evening, Dictionary<string, int> awaited, List<Moment> counted)
    {
        var (world, now) = (evening.World, evening.Clock.Now);
        counted.RemoveAll(one => one.At < now);
        var all = world.PartsOf<IHappening>().Where(one => one.Due < long.MaxValue).Select(one => In(one.GetType().Name, world.Clock.SecondsTo(one.Due)))
            .Append(In("midnight", world.Clock.SecondsToTomorrow)).Concat(counted).Where(one => one.At > now.AddSeconds(Before)).ToList();
        int least = all.Min(one => awaited.GetValueOrDefault(one.Name));
        var next = all.Where(one => awaited.GetValueOrDefault(one.Name) <= least + 1).MinBy(one => one.At);
        awaited[next.Name] = awaited.GetValueOrDefault(next.Name) + 1;
        return next;

        Moment In(string name, int seconds) => new(name, now.AddSeconds(seconds));
    }

    /// <summary>A countdown that has come to its end.</summary>
    const string Zero = "0:00";

    /// <summary>What is said changes with every second in which it counts down, is longer ago, or grows in worth.</summary>
    [GeneratedRegex(@"[Jj]ust now|[Ss]een \d+ times?|(\d+:)+\d\d|(\d+ ?(days?|hours?|minutes?|seconds?|[ydhm])\b ?)+(ago)?|\d[\d.]*[KM]\b|\d+(,\d{3})+")]
    private static partial Regex Passing { get; }

    /// <summary>A page, with what a press has opened there.</summary>
    sealed class OpenPage
    {
        readonly Evening evening;
        readonly Seat seat;
        readonly Way page;
        readonly Deed? opened;
        readonly Node? over;

        /// <summary>What the game had stored before it came here: what is told or switched only once is in another game too.</summary>
        readonly MemoryPreferences remembered;
        List<string> said = [];

        public OpenPage(Evening evening, Seat seat, Way page)
        {
            (this.evening, this.seat, this.page, remembered) = (evening, seat, page, new(seat.Preferences));
            Open(seat);
            if (evening.Dice.Next(2) == 0)
            {
                var deed = seat.Hand.Choose(evening.Dice);
                bool onlyOpens = false;
                // what is held down goes on, and is told later
                if (seat.Hand.Find(deed) is not Pressable { Repeats: not null })
                    evening.Forget(() => onlyOpens = seat.Hand.Do(deed) && seat.Game.Page?.Way == page && evening.Changes.Count == 0);
                if (onlyOpens) opened = deed;
                else
                {
                    remembered = new(seat.Preferences);
                    Open(seat);
                }
            }
            over = seat.Popup;
        }

        /// <summary>The way back leads home from there, and nothing lies over it.</summary>
        void Open(Seat seat)
        {
            seat.Go(new ToHome());
            seat.Go(page);
            if (Ways.PageOf(page).Place == PagePlace.Framed) seat.CloseAll();
        }

        public IEnumerable<Moment> Countdowns => seat.Top.All().OfType<CountdownTimer>().Where(timer => timer is { Shown: true, TimeLeft: > 0 })
            .Select(timer => new Moment($"{page.GetType().Name}'s {timer.Parent!.Parent!.GetType().Name}", evening.Clock.Now.AddSeconds(timer.TimeLeft), page));

        public void Read() => said = WordsOf(seat);

        /// <summary>What it says and does has to be what it would if it were opened anew.</summary>
        public void Compare(string moment)
        {
            evening.Findings.Count("pages");
            // each window is elsewhere in a match, and what comes by itself is told once
            if (seat.Game.Page?.Page is AnyMatchView || seat.Popup != over) return;
            var deed = seat.Hand.Choose(evening.Dice);
            if (Anew(deed) is not var (now, would)) return;
            // some words are up to chance
            if (!now.ToHashSet().SetEquals(said) && Anew(deed) is var (later, _))
            {
                var (old, missing) = (said.Except(now).Except(later).ToList(), now.Intersect(later).Except(said).Except([Zero]).ToList());
                if (old.Count + missing.Count > 0) Tell("SAYS", $"{string.Join(" | ", old.Take(8))} ANEW {string.Join(" | ", missing.Take(8))}");
            }
            string? does = null;
            evening.Forget(() => does = Do(seat, deed));
            // what isn't offered any more may still lead somewhere
            if (does != would && (would != null || seat.Refused.Count > 0)) Tell("DOES", $"{deed} {does} ANEW {would}");

            void Tell(string kind, string what) => evening.Findings.Tell(kind, $"{page.GetType().Name} {opened}: {what}", $"{evening.Kind.Name}, {moment}");
        }

        /// <summary>What the same manager would see and do there in a game that he has just opened.</summary>
        (List<string> Says, string? Does)? Anew(Deed deed)
        {
            (List<string>, string?)? anew = null;
            evening.Forget(() =>
            {
                var other = evening.Sit(remembered);
                Open(other);
                if (opened == null || other.Hand.Do(opened))
                {
                    other.Live(1, .25f);
                    anew = (WordsOf(other), Do(other, deed));
                }
                evening.Leave(other);
            });
            return anew;
        }

        /// <summary>What others write is in chats of its own.</summary>
        static List<string> WordsOf(Seat seat) =>
        [
            .. Face.TextsOf(seat.Top).Except(seat.Top.All().OfType<ChatBar>().SelectMany(Face.TextsOf))
                .Select(text => Passing.Replace(text, part => part.Value.Trim('0', ':') == "" ? Zero : "~")),
        ];

        /// <summary>Where a press leads, and what it changes; null: it can't be done.</summary>
        string? Do(Seat seat, Deed deed)
        {
            var before = evening.Changes;
            seat.Refused.Clear();
            if (!seat.Hand.Do(deed)) return null;
            var changed = evening.Changes.Except(before).Select(change => change.Entity.Split(' ')[0]).Except(["Manager", "ChatVisit"]).Order();
            return Findings.Plain(string.Join(" ", [seat.Game.Page?.Way.GetType().Name, seat.Popup?.GetType().Name, .. seat.Refused.Distinct(), .. changed]));
        }
    }
}
