using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Bindings for the OpenAL functions and extensions that the game uses.</summary>
static unsafe partial class OpenAL
{
    const string Library = "openal";

    // Source and listener parameters
    public const int ConeInnerAngle = 0x1001;
    public const int Position = 0x1004;
    public const int Direction = 0x1005;
    public const int Looping = 0x1007;
    public const int Buffer = 0x1009;
    public const int Gain = 0x100A;
    public const int Orientation = 0x100F;
    public const int SourceState = 0x1010;
    public const int Playing = 0x1012;
    public const int ConeOuterGain = 0x1022;
    public const int SecondsOffset = 0x1024;
    public const int SourceRadius = 0x1031;
    public const int DirectChannels = 0x1033;
    public const int RemixUnmatched = 2;
    public const int SourceSpatialize = 0x1214;
    public const int DirectFilter = 0x20005;
    public const int AuxiliarySendFilter = 0x20006;

    // Buffer formats
    public const int Mono16 = 0x1101;
    public const int Stereo16 = 0x1103;

    // Filters and effects (EFX)
    public const int Type = 0x8001;
    public const int FilterLowPass = 1;
    public const int LowPassGain = 1;
    public const int LowPassHighGain = 2;
    public const int EffectReverb = 1;
    public const int ReverbGain = 3;
    public const int ReverbDecayTime = 5;
    public const int ReverbDecayHighRatio = 6;
    public const int ReverbHighGain = 4;
    public const int SlotEffect = 1;

    // Device and context attributes (ALC)
    public const int Frequency = 0x1007;
    public const int Connected = 0x313;
    public const int Hrtf = 0x1992;
    public const int OutputLimiter = 0x199A;
    public const int FormatChannels = 0x1990;
    public const int FormatType = 0x1991;
    public const int Stereo = 0x1501;
    public const int Float = 0x1406;

    // System events
    public const int PlaybackDevice = 0x19D4;
    public const int DefaultDeviceChanged = 0x19D6;

    [LibraryImport(Library)] public static partial void alGenSources(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenBuffers(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alDeleteBuffers(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenFilters(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenEffects(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenAuxiliaryEffectSlots(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alBufferData(uint buffer, int format, short* data, int bytes, int rate);
    [LibraryImport(Library)] public static partial void alSourcei(uint source, int parameter, int value);
    [LibraryImport(Library)] public static partial void alSource3i(uint source, int parameter, int a, int b, int c);
    [LibraryImport(Library)] public static partial void alSourcef(uint source, int parameter, float value);
    [LibraryImport(Library)] public static partial void alSource3f(uint source, int parameter, float x, float y, float z);
    [LibraryImport(Library)] public static partial void alGetSourcei(uint source, int parameter, int* value);
    [LibraryImport(Library)] public static partial void alSourcePlay(uint source);
    [LibraryImport(Library)] public static partial void alSourcePause(uint source);
    [LibraryImport(Library)] public static partial void alSourceStop(uint source);
    [LibraryImport(Library)] public static partial void alListener3f(int parameter, float x, float y, float z);
    [LibraryImport(Library)] public static partial void alListenerfv(int parameter, float* values);
    [LibraryImport(Library)] public static partial void alDistanceModel(int model);
    [LibraryImport(Library)] public static partial void alFilteri(uint filter, int parameter, int value);
    [LibraryImport(Library)] public static partial void alFilterf(uint filter, int parameter, float value);
    [LibraryImport(Library)] public static partial void alEffecti(uint effect, int parameter, int value);
    [LibraryImport(Library)] public static partial void alEffectf(uint effect, int parameter, float value);
    [LibraryImport(Library)] public static partial void alAuxiliaryEffectSloti(uint slot, int parameter, int value);
    [LibraryImport(Library)] public static partial void alDeferUpdatesSOFT();
    [LibraryImport(Library)] public static partial void alProcessUpdatesSOFT();

    [LibraryImport(Library)] public static partial nint alcOpenDevice(byte* name);
    [LibraryImport(Library)] public static partial nint alcLoopbackOpenDeviceSOFT(byte* name);
    [LibraryImport(Library)] public static partial void alcRenderSamplesSOFT(nint device, float* into, int samples);
    [LibraryImport(Library)] public static partial byte alcResetDeviceSOFT(nint device, int* attributes);
    [LibraryImport(Library)] public static partial byte alcCloseDevice(nint device);
    [LibraryImport(Library)] public static partial nint alcCreateContext(nint device, int* attributes);
    [LibraryImport(Library)] public static partial void alcDestroyContext(nint context);
    [LibraryImport(Library)] public static partial byte alcMakeContextCurrent(nint context);
    [LibraryImport(Library)] public static partial void alcGetIntegerv(nint device, int parameter, int count, int* values);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint alcGetProcAddress(nint device, string name);

    public delegate void Generator(int count, uint* ids);

    public static uint New(Generator generate)
    {
        uint id;
        generate(1, &id);
        return id;
    }
}
