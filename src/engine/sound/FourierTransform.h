#pragma once
#include <memory>
#include <span>

struct AVTXContext;

/// A fast Fourier transform of one size, scaled by 1/√size. It has room for one at a time.
class FourierTransform {
public:
    explicit FourierTransform(size_t size); ///< a power of two, 4 at least

    /// In place, of real values: the zero frequency, half the sample rate, then real and imaginary part of every bin
    /// between them.
    void RealFFT(std::span<float> data) const;
    /// And back again.
    void InverseFFT(std::span<float> data) const;
    /// In place, of as many complex values: the real and the imaginary part of each in turn.
    void ComplexFFT(std::span<float> data) const;

private:
    size_t size;
    std::unique_ptr<AVTXContext, void (*)(AVTXContext*)> context;
    std::unique_ptr<float[], void (*)(void*)> from, to; ///< aligned, as the library wants them
    void (*transform)(AVTXContext*, void*, void*, ptrdiff_t) = nullptr;
};
