using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Gets the service for advertisements ready, once in a run of the game.</summary>
public sealed class AdsInitializer : Component
{
    static bool isReady;

    public override void Created()
    {
        if (!isReady)
            InitializeAds();
    }

    static void InitializeAds() => Advertisement.Initialize(fault =>
    {
        isReady = fault is null;
        Log.Write(isReady ? "Vexel Ads initialization complete." : $"Vexel Ads Initialization Failed: {fault}");
    });
}
