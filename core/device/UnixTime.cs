namespace Vantrel.Core;

public static class UnixTime
{
    extension(TimeProvider clock)
    {
        /// <summary>The current Unix time in seconds.</summary>
        public long UnixSeconds => clock.GetUtcNow().ToUnixTimeSeconds();
    }
}
