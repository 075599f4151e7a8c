using System.Text.RegularExpressions;

namespace Vantrel.Trials;

/// <summary>
/// Keeps pages open until a countdown on them ends, or until something happens in the world. Afterwards they must show
/// and do the same as newly opened pages.
/// </summary>
sealed partial class Moments : Trial
{
    /// <summary>The number of pages that are open at a time.</summary>
    const int OpenPages = 16;

    /// <summary>
    /// Pages are opened this many seconds before an event, and are checked this many seconds after it.
    /// </summary>
    const int Before = 6;
    const int After = 8;

    /// <summary>Pages that show what other managers do. They aren't updated while they are open.</summary>
    static readonly Type[] pagesOfOthers =
    [
        typeof(ToAuctions),
        typeof(ToTransferGuru),
        typeof(ToLeaderboards),
        typeof(ToFiveOverLadder),
        typeof(ToFiveOverPool),
        typeof(ToPlayNowPool),
        typeof(ToForum),
        typeof(ToForumUpdate),
        typeof(ToPowerUps),
        typeof(ToStatisticsCenter),
        typeof(ToInviteFriends),
        typeof(ToSearch),
    ];

    /// <summary>Pages that show their contents only once.</summary>
    static readonly Type[] newsPages =
    [
        typeof(ToNewsPopups),
        typeof(ToLevelUp),
        typeof(ToDailyReward),
        typeof(ToNotifications),
        typeof(ToMessages),
    ];

    /// <summary>Something that happens at a known time, and the page that counts down to it, if there is one.</summary>
    readonly record struct Moment(string Name, DateTimeOffset At, Route? Page = null);

    public override string Question => "Does a page that is left open stay up to date?";

    public override void Run(TrialSession session)
    {
        session.Pages.RemoveAll(page => pagesOfOthers.Concat(newsPages).Contains(page.GetType()));
        var awaited = new Dictionary<string, int>();
        var counted = new List<Moment>();
        var seats = Enumerable.Range(0, OpenPages).Select(_ => session.StartGame()).ToList();
        while (!session.IsOver)
        {
            var moment = Next(session, awaited, counted);
            while (moment.At.AddSeconds(-Before) - session.Clock.Now is { TotalSeconds: > 0 and var left })
                session.AdvanceWorld(Math.Min(left, 30));
            var concerned = counted
                .FindAll(one => (one.At - moment.At).Duration().TotalSeconds < 2)
                .ConvertAll(one => one.Page);
            var pages = session.Pages.OrderByDescending(concerned.Contains).ThenBy(_ => session.Dice.Next());
            var open = seats.Zip(pages, (seat, page) => new OpenPage(session, seat, page)).ToList();
            // while the pages were being opened, time passed only on their screens: now the world catches up
            session.AdvanceWorld(Seat.OpeningSeconds);
            counted.AddRange(open.SelectMany(page => page.Countdowns));
            session.AdvanceTime(Before + After);
            session.Findings.Count("moments");
            foreach (var page in open)
                page.Read();
            foreach (var page in open)
                page.Compare(moment.Name);
        }
    }

    /// <summary>Returns the next event. Events that have been awaited more often than others are skipped.</summary>
    static Moment Next(TrialSession session, Dictionary<string, int> awaited, List<Moment> counted)
    {
        var world = session.World;
        var now = session.Clock.Now;
        counted.RemoveAll(one => one.At < now);
        var all = world
            .ComponentsOf<IScheduled>()
            .Where(one => one.Due < long.MaxValue)
            .Select(one => In(one.GetType().Name, world.Clock.SecondsTo(one.Due)))
            .Append(In("midnight", world.Clock.SecondsToTomorrow))
            .Concat(counted)
            .Where(one => one.At > now.AddSeconds(Before))
            .ToList();
        int least = all.Min(one => awaited.GetValueOrDefault(one.Name));
        var next = all.Where(one => awaited.GetValueOrDefault(one.Name) <= least + 1).MinBy(one => one.At);
        awaited[next.Name] = awaited.GetValueOrDefault(next.Name) + 1;
        return next;

        Moment In(string name, int seconds) => new(name, now.AddSeconds(seconds));
    }

    /// <summary>The text of a countdown that has ended.</summary>
    const string Zero = "0:00";

    /// <summary>
    /// Matches text that can change every second: countdowns, the time since an event, and growing amounts.
    /// </summary>
    [GeneratedRegex(
        @"[Jj]ust now|[Ss]een \d+ times?|(\d+:)+\d\d|(\d+ ?(days?|hours?|minutes?|seconds?|[ydhm])\b ?)+(ago)?|\d[\d.]*[KM]\b|\d+(,\d{3})+"
    )]
    private static partial Regex ChangingTexts { get; }

    /// <summary>An open page, including any popup that was opened on it by pressing a button.</summary>
    sealed class OpenPage
    {
        readonly TrialSession session;
        readonly Seat seat;
        readonly Route page;
        readonly UserAction? opened;
        readonly Node? over;

        /// <summary>
        /// The game's preferences before the page was opened. The game in which the page is opened again starts with
        /// them: otherwise, it wouldn't show messages that appear only once, and couldn't repeat a change of settings.
        /// </summary>
        readonly MemoryPreferences remembered;
        List<string> texts = [];

        public OpenPage(TrialSession session, Seat seat, Route page)
        {
            this.session = session;
            this.seat = seat;
            this.page = page;
            remembered = new(seat.Preferences);
            Open(seat);
            if (session.Dice.Next(2) == 0)
            {
                var action = seat.Input.Choose(session.Dice);
                bool onlyOpens = false;
                // buttons that repeat while they are held down aren't pressed, because they send their changes to the
                // server later
                if (seat.Input.Find(action) is not Pressable { RepeatInterval: not null })
                    session.RunAndUndo(() =>
                        onlyOpens =
                            seat.Input.Perform(action) && seat.Game.Page?.Route == page && session.Changes.Count == 0
                    );
                if (onlyOpens)
                    opened = action;
                else
                {
                    remembered = new(seat.Preferences);
                    Open(seat);
                }
            }
            over = seat.Popup;
        }

        /// <summary>
        /// Opens the page from the home page, so that going back leads there, and closes everything on top of it.
        /// </summary>
        void Open(Seat seat)
        {
            seat.Go(new ToHome());
            seat.Go(page);
            if (Routes.PageOf(page).Placement == PagePlacement.Framed)
                seat.CloseAll();
        }

        public IEnumerable<Moment> Countdowns =>
            seat
                .ActivePart.DescendantsAndSelf()
                .OfType<CountdownTimer>()
                .Where(timer => timer is { IsVisible: true, TimeLeft: > 0 })
                .Select(timer => new Moment(
                    $"{page.GetType().Name}'s {timer.Parent!.Parent!.GetType().Name}",
                    session.Clock.Now.AddSeconds(timer.TimeLeft),
                    page
                ));

        public void Read() => texts = TextsOf(seat);

        /// <summary>Checks that the page shows and does the same as a newly opened one.</summary>
        public void Compare(string moment)
        {
            session.Findings.Count("pages");
            // skips matches, because a new game would show a different moment, and popups that opened automatically,
            // because they are shown only once
            if (seat.Game.Page?.RootView is MatchViewBase || seat.Popup != over)
                return;
            var action = seat.Input.Choose(session.Dice);
            if (ReadInNewGame(action) is not var (newTexts, newResult))
                return;
            // some words are chosen at random, so a difference only counts if a second new page confirms it
            if (!newTexts.ToHashSet().SetEquals(texts) && ReadInNewGame(action) is var (otherTexts, _))
            {
                var old = texts.Except(newTexts).Except(otherTexts).ToList();
                var missing = newTexts.Intersect(otherTexts).Except(texts).Except([Zero]).ToList();
                if (old.Count + missing.Count > 0)
                    Report("SAYS", $"{string.Join(" | ", old.Take(8))} ANEW {string.Join(" | ", missing.Take(8))}");
            }
            string? result = null;
            session.RunAndUndo(() => result = PerformAndDescribe(seat, action));
            // a page that was opened earlier may offer an action that a new page lacks. This is a fault only if the
            // server refuses the action
            if (result != newResult && (newResult != null || seat.Refusals.Count > 0))
                Report("DOES", $"{action} {result} ANEW {newResult}");

            void Report(string kind, string what) =>
                session.Findings.Report(
                    kind,
                    $"{page.GetType().Name} {opened}: {what}",
                    $"{session.Scenario.Name}, {moment}"
                );
        }

        /// <summary>
        /// Opens the same page in a newly started game, and returns its texts and the effect of the action. Returns
        /// null if the page can't be opened there.
        /// </summary>
        (List<string> Says, string? Does)? ReadInNewGame(UserAction action)
        {
            (List<string>, string?)? found = null;
            session.RunAndUndo(() =>
            {
                var other = session.StartGame(remembered);
                Open(other);
                if (opened == null || other.Input.Perform(opened))
                {
                    other.Advance(1, .25f);
                    found = (TextsOf(other), PerformAndDescribe(other, action));
                }
                session.CloseGame(other);
            });
            return found;
        }

        /// <summary>Returns the texts on the page, except chat messages, because other managers write those.</summary>
        static List<string> TextsOf(Seat seat) =>
            [
                .. ScreenReader
                    .TextsOf(seat.ActivePart)
                    .Except(seat.ActivePart.DescendantsAndSelf().OfType<ChatBar>().SelectMany(ScreenReader.TextsOf))
                    .Select(text => ChangingTexts.Replace(text, part => part.Value.Trim('0', ':') == "" ? Zero : "~")),
            ];

        /// <summary>Describes where an action leads, and what it changes. Returns null if it isn't possible.</summary>
        string? PerformAndDescribe(Seat seat, UserAction action)
        {
            var before = session.Changes;
            seat.Refusals.Clear();
            if (!seat.Input.Perform(action))
                return null;
            var changed = session
                .Changes.Except(before)
                .Select(change => change.Entity.Split(' ')[0])
                .Except(["Manager", "ChatVisit"])
                .Order();
            return Findings.MaskNumbers(
                string.Join(
                    " ",
                    [
                        seat.Game.Page?.Route.GetType().Name,
                        seat.Popup?.GetType().Name,
                        .. seat.Refusals.Distinct(),
                        .. changed,
                    ]
                )
            );
        }
    }
}
