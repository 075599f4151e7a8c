namespace Vantrel.Server;

/// <summary>How time goes by: whatever becomes due happens, and what fails is set aside.</summary>
sealed partial class World
{
    /// <summary>After a long absence the world catches up in steps, so that nobody waits for it.</summary>
    const int MostAtOnce = 200;

    /// <summary>Until a happening that has failed is tried again.</summary>
    const int Respite = WorldClock.Day;

    /// <summary>Until the world tries again to go on after there was no room to store it: a day of matches is much work to do in vain.</summary>
    static readonly TimeSpan untilThereIsRoom = TimeSpan.FromSeconds(10);

    /// <summary>The rests after which the world still knows when things were.</summary>
    const int KeptAwakenings = 100;

    readonly List<IHappening> happenings;

    /// <summary>Happenings that have failed, and when each is tried again.</summary>
    readonly Dictionary<IHappening, long> aside = [];

    /// <summary>What comes about next, as it was after so many commits.</summary>
    (long Commits, IHappening Happening, long Due) next = (-1, null!, 0);

    /// <summary>When it couldn't be stored last.</summary>
    long? stuckAt;

    bool IsStuck => stuckAt is { } then && Options.Clock.GetElapsedTime(then) < untilThereIsRoom;

    /// <summary>Lets happen what has become due, and tells in how long to look again.</summary>
    public TimeSpan MoveOn(bool somebodyAsks)
    {
        long until = Clock.Read();
        bool wakes = somebodyAsks && Clock.HasRested;
        if (somebodyAsks) until = Clock.Wake();
        try
        {
            if (wakes) NoteAwakening(until);
            PeopleDays.Look(somebodyAsks);
            var (_, happening, due) = Next;
            for (int i = 0; due <= until && !IsStuck; i++)
            {
                if (i == MostAtOnce)
                {
                    Commit();
                    return TimeSpan.Zero;
                }
                Clock.Now = Math.Max(Clock.Now, due);
                LetHappen(happening);
                next = (-1, happening, 0);
                // what comes together is stored together
                (_, happening, due) = Next;
                if (due <= Clock.Now) continue;
                Commit();
                next = (database.Commits, happening, due);
            }
        }
        catch (StorageFault fault)
        {
            Undo();
            stuckAt = Options.Clock.GetTimestamp();
            Options.Log($"The world is stuck: {fault.Message}");
        }
        Clock.Now = until;
        TellOn();
        return TimeSpan.FromSeconds(Math.Clamp(Clock.SecondsTo(Next.Due), 1, Broadcasts.AreHeard ? 1 : LongestWait));
    }

    void NoteAwakening(long moment)
    {
        Awakenings.Add(new() { At = moment, RealAt = Clock.Unix });
        if (Awakenings.Count > KeptAwakenings) Awakenings.Remove(Awakenings.First());
    }

    /// <summary>Whoever watches a match sees it go on.</summary>
    void TellOn()
    {
        try
        {
            Broadcasts.TellOn();
            Commit();
        }
        catch (Exception fault)
        {
            Undo();
            Options.Log($"A match can't be told on: {fault}");
        }
    }

    /// <summary>What fails is set aside: whatever it is, all else goes on.</summary>
    void LetHappen(IHappening happening)
    {
        try
        {
            try
            {
                happening.Happen();
            }
            catch (Exception fault) when (Mishap.In(fault) is { } mishap)
            {
                Undo();
                Options.Log($"{mishap}");
                mishap.GiveUp();
                Commit();
            }
        }
        catch (Exception fault) when (fault is not StorageFault)
        {
            Undo();
            Options.Log($"{happening.GetType().Name} is set aside for a day of the world: {fault}");
            aside[happening] = Clock.Now + Respite;
        }
    }

    (long Commits, IHappening Happening, long Due) Next => next.Commits == database.Commits && !database.HasChanged ? next
        : next = happenings.Select(happening => (database.Commits, happening, Due: Math.Max(happening.Due, aside.GetValueOrDefault(happening))))
            .MinBy(one => one.Due);
}
