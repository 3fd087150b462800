using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Bindings for the OpenAL functions and extensions that the game uses.</summary>
static unsafe partial class OpenAL
{
    const string Library = "openal";

    public const int
        ConeInnerAngle = 0x1001, Position = 0x1004, Direction = 0x1005, Looping = 0x1007, Buffer = 0x1009,
        Gain = 0x100A, Orientation = 0x100F, ConeOuterGain = 0x1022, SourceRadius = 0x1031,
        DirectChannels = 0x1033, RemixUnmatched = 2, SourceSpatialize = 0x1214,
        DirectFilter = 0x20005, AuxiliarySendFilter = 0x20006, Mono16 = 0x1101, Stereo16 = 0x1103,
        Type = 0x8001, FilterLowPass = 1, LowPassGain = 1, LowPassHighGain = 2,
        EffectReverb = 1, ReverbGain = 3, ReverbDecayTime = 5, ReverbDecayHighRatio = 6, ReverbHighGain = 4, SlotEffect = 1;

    public const int
        Frequency = 0x1007, Connected = 0x313, HeadRelated = 0x1992, OutputLimiter = 0x199A,
        FormatChannels = 0x1990, FormatType = 0x1991, Stereo = 0x1501, Float = 0x1406;

    [LibraryImport(Library)] public static partial void alGenSources(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenBuffers(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenFilters(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenEffects(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alGenAuxiliaryEffectSlots(int count, uint* ids);
    [LibraryImport(Library)] public static partial void alBufferData(uint buffer, int format, short* data, int bytes, int rate);
    [LibraryImport(Library)] public static partial void alSourcei(uint source, int what, int value);
    [LibraryImport(Library)] public static partial void alSource3i(uint source, int what, int a, int b, int c);
    [LibraryImport(Library)] public static partial void alSourcef(uint source, int what, float value);
    [LibraryImport(Library)] public static partial void alSource3f(uint source, int what, float x, float y, float z);
    [LibraryImport(Library)] public static partial void alSourcePlay(uint source);
    [LibraryImport(Library)] public static partial void alSourcePause(uint source);
    [LibraryImport(Library)] public static partial void alSourceStop(uint source);
    [LibraryImport(Library)] public static partial void alListener3f(int what, float x, float y, float z);
    [LibraryImport(Library)] public static partial void alListenerfv(int what, float* values);
    [LibraryImport(Library)] public static partial void alDistanceModel(int model);
    [LibraryImport(Library)] public static partial void alFilteri(uint filter, int what, int value);
    [LibraryImport(Library)] public static partial void alFilterf(uint filter, int what, float value);
    [LibraryImport(Library)] public static partial void alEffecti(uint effect, int what, int value);
    [LibraryImport(Library)] public static partial void alEffectf(uint effect, int what, float value);
    [LibraryImport(Library)] public static partial void alAuxiliaryEffectSloti(uint slot, int what, int value);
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
    [LibraryImport(Library)] public static partial void alcGetIntegerv(nint device, int what, int count, int* values);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] public static partial nint alcGetProcAddress(nint device, string name);

    public delegate void Generator(int count, uint* ids);

    public static uint New(Generator generate)
    {
        uint id;
        generate(1, &id);
        return id;
    }
}
